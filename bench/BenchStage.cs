using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>Opens stages with the game's own content.</summary>
internal static class BenchStage
{
    public static string ContentFolder => (string)AppContext.GetData("ContentFolder")!;

    /// <summary>The file of a table of the game's design, from which the build makes the game's tables.</summary>
    public static string DesignTable(string name) => Path.GetFullPath($"../../content/tables/design/{name}.csv", ContentFolder);

    public static Stage Open(int seed = 1)
    {
        // Templates find the game's components once its assembly is loaded.
        GC.KeepAlive(typeof(Tov_Unit));
        return new Stage(new StageSetup { ContentFolder = ContentFolder, Seed = seed });
    }

    /// <summary>Puts animated figures on a stage, in rows around the origin.</summary>
    public static void AddPuppets(Stage stage, int count)
    {
        const int Looks = 40, RowLength = 20;
        const float Gap = 0.9f, Left = -8.5f, Bottom = -5;
        Package units = stage.Packages.Open("units")!;
        string[] looks = [.. units.TemplateNames
            .Where(static name => name.StartsWith("look-", StringComparison.Ordinal)).Order(StringComparer.Ordinal).Take(Looks)];
        for (int i = 0; i < count; i++)
        {
            Node puppet = stage.Copy(units.Get<Node>(looks[i % looks.Length])!);
            puppet.Position = new Vector2((i % RowLength * Gap) + Left, (i / RowLength * Gap) + Bottom);
            puppet.Get<Tov_ObjectSorting>()!.Sort();
        }
    }
}
