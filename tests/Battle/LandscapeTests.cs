/*
 * Checks that the ground never runs out under a battle, in two ways. The first test loads the
 * landscape of each chapter, moves a camera along it and measures the outer ends of the layers
 * that have to be closed. The second builds three pieces of ground by hand and checks the order in
 * which NextMapLoad moves them from one end to the other. IsStrip picks the layers for the first
 * test, and Ends turns a sprite into its left and right edge.
 */
using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle;

public sealed class LandscapeTests
{
    /// <summary>Half the width that a battle's camera sees in a very wide window, in world units.</summary>
    private const float Reach = 14;

    /// <summary>How far the test moves the camera. That is beyond the stage's last wave, which waits at 45.</summary>
    private const float Way = 60;

    /// <summary>The landscapes of all chapters.</summary>
    public static TheoryData<string> Themes => [.. new GameDesign(new RowReader(Folders.FindRoot(), Assert.Fail)).Chapters.Select(static land => land.theme)];

    [Theory]
    [MemberData(nameof(Themes))]
    public void Ground_and_hills_reach_both_edges_of_the_window_wherever_the_camera_is(string theme)
    {
        using var stage = new Stage(new StageSetup { ContentFolder = Playing.Content });
        Node land = Tov_AssetLoader.Instance.InstantiateFromFile(theme, "stage-1")!;
        Node camera = stage.Create("Camera");
        camera.Add<Camera>();
        ParallaxLayer[] strips = [.. land.GetAllBelow<ParallaxLayer>().Where(IsStrip)];
        // Without this a landscape in which no strip is found would pass, since the loop below
        // would have nothing to check.
        Assert.Contains(strips, static strip => strip.Node.Name == "ground");
        for (float x = 0; x < Way; x += 0.5f)
        {
            camera.Position = new Vector2(x, 0);
            // The frame lets the layers react to the camera's new place before they are measured.
            stage.RunFrame();
            foreach (ParallaxLayer strip in strips)
            {
                (float Left, float Right)[] pieces = [.. strip.Node.Children.Select(static piece => Ends(piece.GetBelow<SpriteView>()!))];
                // With the camera at 10, the leftmost end must be at -4 or less and the rightmost
                // at 24 or more.
                bool reachesBothEdges = pieces.Min(static ends => ends.Left) <= x - Reach && pieces.Max(static ends => ends.Right) >= x + Reach;
                Assert.True(reachesBothEdges, $"{strip.Node.Name} ends within the window when the camera is at {x}.");
            }
        }
    }

    [Fact]
    public void The_piece_of_ground_that_the_army_has_left_behind_moves_to_the_end_where_the_army_is()
    {
        using var battle = new BattleStage();
        Tov_Map_Background land = battle.UseField(width: 40).background!;
        for (int i = 0; i < 3; i++)
        {
            Node piece = land.Node.AddChild($"{i}");
            Node end = piece.AddChild("end");
            end.LocalPosition = new Vector2(10, 0);
            piece.Position = new Vector2(10 * i, 0);
            land.grounds.Add(piece.Add<Tov_Ground>());
            // A piece is described by where it begins and where it ends, here 10 apart, so that
            // the next one can be joined to it.
            land.grounds[i].point = [piece, end];
        }

        // The pieces begin at 0, 10 and 20.
        const int AtLeftEnd = 1, AtRightEnd = 2;
        battle.Stage.RunFrame();
        // The first call takes the piece at 0 to 30, behind the one that begins at 20. The second
        // takes the piece at 10 to 40.
        land.NextMapLoad(AtRightEnd);
        land.NextMapLoad(AtRightEnd);
        Assert.Equal([30, 40, 20], land.grounds.Select(static piece => piece.Node.Position.X));
        // Now the rightmost piece, at 40, goes in front of the leftmost one, at 20, and so lands
        // at 10.
        land.NextMapLoad(AtLeftEnd);
        Assert.Equal([30, 10, 20], land.grounds.Select(static piece => piece.Node.Position.X));
        // These are indices into the list, not places: piece 1 is now leftmost at 10, and piece 0
        // rightmost at 30.
        Assert.Equal((1, 0), (land.firstGound, land.lastGround));
    }

    /// <summary>Whether a layer must be closed from edge to edge. Others have single things, such as trees.</summary>
    private static bool IsStrip(ParallaxLayer layer) =>
        layer.Repeat > 0 && layer.Node.Children.All(static piece => piece.GetBelow<SpriteView>()?.Sprite?.Size.X > 10 * Sprite.UnitsPerWorldUnit);

    /// <summary>
    /// The pivot is the share of the width that lies left of the node. A sprite 20 wide with its
    /// pivot at 0.5 and its node at 5 reaches from -5 to 15.
    /// </summary>
    private static (float Left, float Right) Ends(SpriteView view)
    {
        float width = view.Sprite!.Size.X / Sprite.UnitsPerWorldUnit;
        float left = view.Node.Position.X - (width * view.Sprite.Pivot.X);
        return (left, left + width);
    }
}
