using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Sheets of puppets: everybody side by side, so that twins are seen at once, and the movements of each way to hold a weapon.</summary>
internal sealed class PuppetPages : PageFamily
{
    /// <summary>
    /// The ids of all heroes: 20 of each element, from 1001, 2001, 3001 and 4001 on. The pages are listed before any table can be read, so whoever adds a hero,
    /// a boss or a soldier adds it here too.
    /// </summary>
    public static readonly int[] Heroes =
        [.. from element in Enumerable.Range(1, 4) from number in Enumerable.Range(1, 20) select (element * 1000) + number];

    /// <summary>The height of a cell as a part of its width.</summary>
    private const float RowHeight = 0.92f;

    /// <summary>The moment of each clip that the sheet shows, as a part of its length. Here the clips are easy to tell apart.</summary>
    private const float Moment = 0.42f;

    private static readonly string[] Clips = ["idle", "walk", "run", "attack1", "attack2", "skill", "hit", "die", "revival", "recruit", "victory", "idle2"];

    /// <summary>
    /// The ids of units whose movements are shown, one for each stance: with a sword, an axe, a spear, a staff, a bow, a fan, two blades, a drum and a flag.
    /// </summary>
    private static readonly int[] Movers = [1001, 1003, 1002, 1008, 1004, 1006, 3005, 22001, 23001];

    private static readonly int[] Bosses = [.. Enumerable.Range(9001, 16)];

    private static readonly int[] Soldiers = [11001, 12001, 13001, 21001, 22001, 23001];

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("puppets-heroes", columns: 16, width: 2.5f, [.. Heroes.Select(static id => new Pose(id))]),
        Page("puppets-bosses", columns: 6, width: 4.6f, [.. Bosses.Select(static id => new Pose(id))]),
        Page(
            "puppets-soldiers",
            columns: Soldiers.Length,
            width: 2.8f,
            [.. Soldiers.Select(static id => new Pose(id)), .. Soldiers.Select(static id => new Pose(id, IsEnemy: true))]),
        Page("puppets-clips", Clips.Length, width: 3.1f, [.. from id in Movers from clip in Clips select new Pose(id, clip)]),
    ];

    /// <param name="width">The width of a cell, in world units.</param>
    private static SamplePage Page(string name, int columns, float width, Pose[] poses) => new(name, stage =>
    {
        int rows = (poses.Length + columns - 1) / columns;
        float height = width * RowHeight;
        Node camera = stage.Create("Camera");
        Camera view = camera.Add<Camera>();
        view.Size = Math.Max(rows * height, columns * width * 9 / 16) / 2;
        view.Background = new Colour(0.72f, 0.8f, 0.64f);
        for (int i = 0; i < poses.Length; i++)
        {
            // Columns and rows are counted from the middle of the sheet. A puppet is placed by its feet, which stand low in its cell.
            const float FeetBelowMiddle = 0.42f;
            float column = (i % columns) - ((columns - 1) / 2f);
            float row = ((rows - 1) / 2f) - (i / columns);
            Put(stage, poses[i], new Vector2(column * width, (row * height) - (height * FeetBelowMiddle)));
        }
    })
    {
        Seconds = 0.1f,
        Shapes = [(1920, 1080)],
        Languages = ["en"],
        ChecksControls = false,
    };

    private static void Put(Stage stage, Pose pose, Vector2 at)
    {
        if (Tov_AssetLoader.Instance.InstantiateFromFile("units", $"look-{pose.Look}") is not { } look)
        {
            return;
        }

        // The side is that of the unit, of which the look is a part.
        Node unit = stage.Create(look.Name);
        unit.Layer = (int)(pose.IsEnemy ? Tov_SideLayer.Enemy : Tov_SideLayer.Player);
        unit.Position = at;
        look.SetParent(unit, keepWorld: false);
        unit.LocalRotation = new Vector3(0, pose.IsEnemy ? 180 : 0, 0);
        Animator animator = look.Get<Animator>()!;
        animator.Speed = 0;
        animator.Play(pose.Clip, Moment);
    }

    private sealed record Pose(int Look, string Clip = "idle", bool IsEnemy = false);
}
