/*
 * Lets two groups fight on a built stage and records the course of it as pictures and lines of
 * text. The local function Add places the fighters and registers them, after which the stage runs
 * in steps of half a second. Nothing is asserted, so the test fails only by an exception, and its
 * result has to be judged by eye.
 */
using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.ContentBuilder.Art;

public sealed class Scratch
{
    [Fact]
    public void Fight()
    {
        using var art = new ArtStage();
        // The game type and the focus node are set before the first frame runs and before any
        // soldier joins.
        var c = Tov_SceneController.Instance; c.sceneGameType = Tov_SceneGameType.PVP;
        var units = Tov_UnitManager.Instance; units.focus = art.Stage.Create("Focus");
        art.Stage.RunFrame();
        Tov_Soldier Add(Tov_SideLayer side, string p, string id, float x, float y)
        {
            // The side is joined before SetSoldier, and the unit is entered both in its side's
            // group and in the list of units. The last flag follows the package, so hero 9007
            // counts as a hero on the enemy side too.
            Node n = art.Put(p, id); n.Position = new Vector2(x, y);
            var s = n.Get<Tov_Soldier>()!; s.JoinSide(side); s.SetSoldier(); units.AddUnitInGroup($"P_{side}", n); units.AddUnit(n, p == "hero"); return s;
        }
        art.Put("autumn-orchard", "stage-1");
        art.Camera.Node.Position = new Vector2(0, 0);
        var a = new[] { Add(Tov_SideLayer.Player, "hero", "1001", -4, -2), Add(Tov_SideLayer.Player, "hero", "1004", -6, -1.5f), Add(Tov_SideLayer.Player, "hero", "1008", -6, -2.5f), Add(Tov_SideLayer.Player, "hero", "3003", -4, -2.8f) };
        var b = new[] { Add(Tov_SideLayer.Enemy, "soldier", "11001", 4, -2), Add(Tov_SideLayer.Enemy, "soldier", "13001", 6, -2), Add(Tov_SideLayer.Enemy, "soldier", "12001", 4, -1.2f), Add(Tov_SideLayer.Enemy, "hero", "9007", 6, -2.4f), Add(Tov_SideLayer.Enemy, "soldier", "22001", 6, -1), Add(Tov_SideLayer.Enemy, "soldier", "21001", 7, -1.5f), Add(Tov_SideLayer.Enemy, "soldier", "23001", 7, -3f) };
        foreach (var s in a.Concat(b)) s.sfsm.SetCurState("Idle");
        for (int t = 0; t < 16; t++)
        {
            art.Stage.RunSeconds(0.5f);
            using (var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(1280, 720)))
            {
                // The box has the same shape as the picture, about 63 pixels to a unit both ways.
                global::ContentBuilder.Preview.StagePicture.Draw(surface.Canvas, art.Stage, Box.Around(Vector2.Zero, new Vector2(20.2667f, 11.4f)), SkiaSharp.SKRect.Create(1280, 720));
                // The folder must exist already, since WriteAllBytes doesn't create it.
                using var im = surface.Snapshot(); using var d = im.Encode(SkiaSharp.SKEncodedImageFormat.Png, 90); File.WriteAllBytes($"/tmp/dev/f{t}.png", d.ToArray());
            }
            Console.WriteLine($"{t * 0.5f}: " + string.Join(" | ", a.Concat(b).Where(s => s.Exists()).Select(s => $"{s.anim.Node.Name} {s.Node.Position.X:0.0},{s.Node.Position.Y:0.0} {s.anim.State} {s.sfsm.curStateName} {s.status.health:0}")));
        }
        foreach (var g in art.Complaints.GroupBy(x => x)) Console.WriteLine($"{g.Count()} {g.Key}");
    }
}
