/*
 * Checks the order of a stage's cameras and which sprites the painter takes as visible. Both tests
 * run without a window or a graphics card. The painter records what it painted in its Painted
 * list, and the test compares that list with the one sprite that should be in view.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class StagePainterTests
{
    [Fact]
    public void A_camera_that_gets_another_depth_while_it_works_changes_its_place()
    {
        using var stage = new Stage(new StageSetup { Seed = 1 });
        Camera first = stage.Create("first").Add<Camera>(), second = stage.Create("second").Add<Camera>();
        // Cameras are sorted by rising depth, and the main one here is the deepest number. Both
        // changes come after the cameras were created, so the order must follow the property.
        second.Depth = 1;
        Assert.Same(second, stage.Screen.MainCamera);
        second.Depth = -1;
        Assert.Equal([second, first], stage.Screen.Cameras);
    }

    [Fact]
    public void The_light_of_a_tower_is_painted_while_it_is_in_view_wherever_the_towers_foot_is()
    {
        using var stage = new Stage(new StageSetup { Seed = 1 });
        stage.Create("camera").Add<Camera>();

        // The light hangs 9.5 world units above the foot, and the view reaches from -5.7 to 5.7.
        var light = new Sprite { Name = "light", Size = new Vector2(20), Pivot = new Vector2(0.5f, -30) };
        // With its foot at -10 the light is at -0.5 and in view, although the foot is not. At -20
        // it is at -10.5, below the edge.
        SpriteView inView = AddLight(foot: -10);
        AddLight(foot: -20);

        // A sprite without pixels needs no graphics card.
        var list = new DrawList();
        // The constructor of the shelf doesn't run, and texts is null, so the test holds as long
        // as painting these sprites needs nothing from either.
        var textures = (TextureShelf)RuntimeHelpers.GetUninitializedObject(typeof(TextureShelf));
        var painter = new StagePainter(list, new SpriteBrush(list, textures), texts: null!) { Painted = [] };
        painter.Paint(stage, 1280, 720);
        Assert.Equal([inView], painter.Painted);

        SpriteView AddLight(float foot)
        {
            SpriteView view = stage.Create("light").Add<SpriteView>();
            view.Sprite = light;
            view.Node.Position = new Vector2(0, foot);
            return view;
        }
    }
}
