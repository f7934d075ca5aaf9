/*
 * Opens a stage on the built packages, so that tests can place templates and look at the result.
 * The constructor loads the game's assembly before it makes the stage, then gathers log messages
 * and adds a camera. Put copies templates onto that stage, which lives until Dispose.
 */
using ContentBuilder.Building;
using Stagecraft;

namespace Tests.ContentBuilder.Art;

/// <summary>A stage with the packages as the build made them, and what it complained about.</summary>
internal sealed class ArtStage : IDisposable
{
    public ArtStage()
    {
        // Templates find the game's components once its assembly is loaded.
        _ = typeof(Hollin.TovRPG.EnemyLook);
        // The variable MIX replaces the project's own package folder if it is set.
        Stage = new Stage(new StageSetup { ContentFolder = Environment.GetEnvironmentVariable("MIX") ?? new Folders(Folders.FindRoot(AppContext.BaseDirectory)).Packages, Seed = 1 });
        Stage.Logged += (kind, text, _) =>
        {
            if (kind != LogKind.Info)
            {
                Complaints.Add(text);
            }
        };
        Camera = Stage.Create("Camera").Add<Camera>();
    }

    public Stage Stage { get; }

    public Camera Camera { get; }

    public List<string> Complaints { get; } = [];

    /// <summary>
    /// A missing package and a missing template end in the same exception, which names both.
    /// </summary>
    public Node Put(string package, string template) =>
        Stage.Copy(Stage.Packages.Open(package)?.Get<Node>(template) ?? throw new InvalidDataException($"There is no {package}/{template}."));

    /// <summary>
    /// The prefix is cut off, so "template/stage-1" becomes "stage-1", as Put expects it.
    /// </summary>
    public IEnumerable<string> Templates(string package) => PackageFile.Load(Path.Combine(Stage.Setup.ContentFolder!, package)).EntryNames
        .Where(static entry => entry.StartsWith("template/", StringComparison.Ordinal)).Select(static entry => entry["template/".Length..]);

    public void Dispose() => Stage.Dispose();
}
