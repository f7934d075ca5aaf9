using Hollin.TovRPG;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Stagecraft;

namespace Bench;

/// <summary>What it costs to hand a frame to the graphics card, without a display.</summary>
internal static class DrawingMeasurements
{
    /// <summary>Small, because without a graphics card the processor would fill the pixels too.</summary>
    private const int Width = 64;
    private const int Height = 36;

    /// <summary>Two armies with all effects, sixty-five units and more. A process can open only one window.</summary>
    private static readonly Lazy<StageWindow> Battle = new(static () =>
    {
        StageWindow.UseOffscreenDriver();
        var window = new StageWindow(Open, WindowPlace.First, offscreen: true) { DrawsOnDemand = true };
        window.RunOneFrame();
        window.Painter.WaitsForPictures = true;
        if (!window.Stage.RunUntil(static () => Tov_UnitManager.Instance.GetActiveUnitCount(Tov_SideLayer.Enemy) > 30))
        {
            throw new InvalidOperationException("The armies don't meet.");
        }

        window.Stage.RunSeconds(2);
        window.Painter.Draw(window.Stage, Width, Height);
        return window;

        static Stage Open()
        {
            Stage stage = BenchStage.Open();
            new Tov_Language().SetLanguage("English", 0);
            new BattleTrial { Stage = 113, Level = 124, Squad = [2017, 2011, 4003, 4010, 1016], Crowd = 30 }.Begin();
            return stage;
        }
    });

    public static readonly Measurement[] All =
    [
        new("drawing a battle of two armies, batches", 40, "batches", false, static () => Battle.Value.Painter.Batches),
        new("drawing a battle of two armies, against bare SpriteBatch", 1.5, "times", false, AgainstSpriteBatch),
    ];

    private static double AgainstSpriteBatch()
    {
        StageWindow window = Battle.Value;
        foreach (Node screen in window.Stage.Roots.Where(static root => root.GetBelow<Canvas>() != null && root.GetBelow<SpriteView>() == null))
        {
            screen.SetActive(false);
        }

        double ours = Measurements.Best(20, 20, () => window.Painter.Draw(window.Stage, Width, Height));
        return ours / Bare(window.GraphicsDevice, SpritesOf(window.Stage));
    }

    /// <summary>The same sprites at the same places, with all sums done beforehand.</summary>
    private static double Bare(GraphicsDevice device, List<(AtlasPage Page, Rectangle Part, Vector2 At, float Turn)> sprites)
    {
        using var batch = new SpriteBatch(device);
        using var target = new RenderTarget2D(device, Width, Height);
        Dictionary<AtlasPage, Texture2D> textures = sprites.Select(static sprite => sprite.Page).Distinct()
            .ToDictionary(static page => page, page => new Texture2D(device, page.Width, page.Height));
        double time = Measurements.Best(20, 20, () =>
        {
            device.SetRenderTarget(target);
            device.Clear(Color.Black);
            batch.Begin(samplerState: SamplerState.LinearClamp);
            foreach ((AtlasPage page, Rectangle part, Vector2 at, float turn) in sprites)
            {
                batch.Draw(textures[page], at, part, Color.White, turn, Vector2.Zero, Height / 720f / 1.5f, SpriteEffects.None, 0);
            }

            batch.End();
            device.SetRenderTarget(null);
        });
        foreach (Texture2D texture in textures.Values)
        {
            texture.Dispose();
        }

        return time;
    }

    private static List<(AtlasPage Page, Rectangle Part, Vector2 At, float Turn)> SpritesOf(Stage stage)
    {
        var sprites = new List<(AtlasPage, Rectangle, Vector2, float)>();
        Camera camera = stage.Screen.MainCamera!;
        foreach (SpriteView view in stage.Screen.Sights.OfType<SpriteView>())
        {
            if (view is { Sprite: { Page: { } page } sprite } && view.Colour.A > 0)
            {
                System.Numerics.Vector2 at = camera.WorldToViewport(view.Node.World.Translation);
                sprites.Add((
                    page,
                    new Rectangle(sprite.Region.X, sprite.Region.Y, sprite.Region.Width, sprite.Region.Height),
                    new Vector2(at.X * Width, (1 - at.Y) * Height),
                    MathF.Atan2(view.Node.World.M12, view.Node.World.M11)));
            }
        }

        return sprites;
    }
}
