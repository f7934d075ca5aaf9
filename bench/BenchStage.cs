using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>Stages with the game's own content.</summary>
internal static class BenchStage
{
    private const string Look = "template/look-";

    public static string ContentFolder => (string)AppContext.GetData("ContentFolder")!;

    public static Stage Open()
    {
        // Templates find the game's components once its assembly is loaded.
        GC.KeepAlive(typeof(Hollin.TovRPG.Tov_Unit));
        return new Stage(new StageSetup { ContentFolder = ContentFolder, Seed = 1 });
    }

    /// <summary>Figures with their real clips, in rows, so that a camera at the origin sees them all.</summary>
    public static void AddPuppets(Stage stage, int count)
    {
        Package units = stage.Packages.Open("units")!;
        string[] looks = [.. PackageFile.Load(Path.Combine(ContentFolder, "units")).EntryNames
            .Where(static entry => entry.StartsWith(Look, StringComparison.Ordinal)).Order(StringComparer.Ordinal).Take(40)];
        for (int i = 0; i < count; i++)
        {
            Node puppet = stage.Copy(units.Get<Node>(looks[i % looks.Length]["template/".Length..])!);
            puppet.Position = new Vector2((i % 20 * 0.9f) - 8.5f, (i / 20 * 0.9f) - 5);
            puppet.Get<Hollin.TovRPG.Tov_ObjectSorting>()!.Sort();
        }
    }

    /// <summary>Notes every warning and error of a stage.</summary>
    public static void CollectFaults(Stage stage, HashSet<string> faults) => stage.Logged += (kind, message, trace) =>
    {
        if (kind >= LogKind.Warning)
        {
            faults.Add($"{message} {trace}".TrimEnd());
        }
    };

    /// <summary>The power of one side's heroes, as they stand on the field.</summary>
    public static float Power(Tov_SideLayer side) =>
        Tov_UnitManager.Instance.GetUnits(side, Tov_UnitType.HERO).Sum(static hero => hero.status.attack + (hero.status.health / 10));

    /// <summary>Scales attack and health of the player's heroes to a power.</summary>
    public static void SetPlayerPower(float power)
    {
        float factor = power / Power(Tov_SideLayer.Player);
        foreach (Tov_Soldier hero in Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO))
        {
            foreach (Tov_UnitStatus numbers in (ReadOnlySpan<Tov_UnitStatus>)[hero.status, hero.originalStatus])
            {
                numbers.attack *= factor;
                numbers.health *= factor;
            }
        }
    }
}
