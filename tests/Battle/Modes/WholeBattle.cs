using System.IO.Compression;
using Hollin.TovRPG;
using Stagecraft;

namespace Tests.Battle;

/// <summary>The outcome of a whole battle of the campaign, fought without a window on the game's own content.</summary>
/// <param name="Result">The result, or null if the battle found no end.</param>
/// <param name="Trace">A hash of the places and the health of all units in all frames. Within a run, two equal battles have the same one.</param>
/// <param name="Faults">The log's warnings and errors, and what a <see cref="UnitWatch"/> has found.</param>
internal sealed record WholeBattle(Tov_ResultInfo? Result, int Trace, IReadOnlyCollection<string> Faults)
{
    /// <summary>Game seconds within which every battle is over.</summary>
    private const float Longest = 240;

    public static WholeBattle Fight(BattleTrial trial, string? content = null)
    {
        using var stage = new Stage(new StageSetup { ContentFolder = content ?? Playing.Content, Seed = trial.Seed });
        var faults = new HashSet<string>();
        stage.Logged += (kind, message, trace) =>
        {
            if (kind >= LogKind.Warning)
            {
                faults.Add($"{message} {trace}".TrimEnd());
            }
        };
        trial.Begin();
        var watch = new UnitWatch(fault => faults.Add(fault));
        var trace = new HashCode();
        for (int frame = 0; frame < Longest / Clock.FrameTime; frame++)
        {
            stage.Outside.Wait();
            stage.RunFrame();
            if (Tov_SceneController.InstanceOrNone is not { bInit: true } conductor)
            {
                continue;
            }

            watch.Check();
            Tov_UnitManager units = Tov_UnitManager.Instance;
            foreach (Tov_SideLayer side in (ReadOnlySpan<Tov_SideLayer>)[Tov_SideLayer.Player, Tov_SideLayer.Enemy])
            {
                foreach (Tov_Soldier unit in units.GetUnits(side))
                {
                    trace.Add((unit.status.health, unit.Node.Position));
                }
            }

            if (conductor.gameScene is Tov_ScenarioScene { bGameEnd: true })
            {
                return new WholeBattle(conductor.resultInfo, trace.ToHashCode(), faults);
            }
        }

        return new WholeBattle(null, trace.ToHashCode(), faults);
    }

    /// <summary>Makes a folder with the game's content, but without an entry of a package or, for null, without the whole package.</summary>
    public static string ContentWithout(string package, string? entry)
    {
        string folder = Directory.CreateTempSubdirectory("battle").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        foreach (string file in Directory.GetFiles(Playing.Content).Where(file => Path.GetFileName(file) != package))
        {
            File.CreateSymbolicLink(Path.Combine(folder, Path.GetFileName(file)), file);
        }

        if (entry != null)
        {
            string copy = Path.Combine(folder, package);
            File.Copy(Path.Combine(Playing.Content, package), copy);
            using ZipArchive archive = ZipFile.Open(copy, ZipArchiveMode.Update);
            archive.GetEntry(entry)!.Delete();
        }

        return folder;
    }
}
