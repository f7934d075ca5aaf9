using ContentBuilder.Building;
using ContentBuilder.Publishing;
using Xunit;

namespace Tests.Content;

public class LicenceTests
{
    /// <param name="told">What the library's description says beside its name, version and author.</param>
    /// <param name="enclosed">A licence that lies in the library's folder, or empty.</param>
    /// <param name="expected">
    /// A part of the text that is written, or null if the library must be refused. Two empty lines lie between the author and an enclosed licence.
    /// </param>
    [Theory]
    [InlineData("<license>MIT</license><copyright>Copyright 2026 Ada</copyright>", "", "Copyright 2026 Ada\n\nPermission is hereby granted")]
    [InlineData("<license>MIT</license>", "Do as you like.", "Ada\n\n\nDo as you like.")]
    [InlineData("<license>Nobody-Knows-1.0</license>", "", null)]
    [InlineData("", "", null)]
    public void A_library_brings_its_own_licence_or_the_one_that_it_names(string told, string enclosed, string? expected)
    {
        using var folder = new TemporaryFolder();
        string library = Path.Combine(folder.Path, "lib/net10.0/Loom.dll");
        Directory.CreateDirectory(Path.GetDirectoryName(library)!);
        string about = $"<id>Loom</id><version>1</version><authors>Ada</authors>{told}";
        File.WriteAllText(Path.Combine(folder.Path, "loom.nuspec"), $"<package><metadata>{about}</metadata></package>");
        if (enclosed != "")
        {
            File.WriteAllText(Path.Combine(folder.Path, "LICENSE.txt"), enclosed);
        }

        // The texts of usual licences, which most libraries only name, lie in the project.
        string root = Folders.FindRoot();
        string? fault = Licences.Write(root, [library], Path.Combine(folder.Path, "out"));

        Assert.Equal(expected == null ? "Loom tells no licence that is known." : null, fault);
        if (expected != null)
        {
            Assert.Contains(expected, File.ReadAllText(Path.Combine(folder.Path, "out/Loom.txt")), StringComparison.Ordinal);
        }
    }
}
