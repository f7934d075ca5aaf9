using System.Text.Json;

namespace ContentBuilder.Packages;

/// <summary>The package that tells what each package depends on.</summary>
internal static class Manifest
{
    /// <summary>Works out all packages that each one needs from those that it uses directly.</summary>
    public static byte[] Make(IReadOnlyDictionary<string, HashSet<string>> uses)
    {
        var all = new SortedDictionary<string, string[]>(StringComparer.Ordinal);
        foreach (string package in uses.Keys)
        {
            var needed = new SortedSet<string>(StringComparer.Ordinal);
            var open = new Stack<string>([package]);
            while (open.TryPop(out string? next))
            {
                foreach (string other in uses.GetValueOrDefault(next) ?? [])
                {
                    bool isNew = other != package && needed.Add(other);
                    if (isNew)
                    {
                        open.Push(other);
                    }
                }
            }

            all[package] = [.. needed];
        }

        return JsonSerializer.SerializeToUtf8Bytes(all);
    }
}
