using Hollin.TovRPG;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Stagecraft;

namespace Bench;

/// <summary>Measures how long it takes to hand a frame to the graphics card. No display is needed.</summary>
internal static class DrawingMeasurements
{
    /// <summary>The size of the picture. It is small, since without a graphics card the processor has to fill the pixels.</summary>
    private const int Width = 64;

    private const int Height = 36;

    /// <summary>
    /// A battle between two armies of more than sixty units, with all effects. It is shared, since a process can open only one window.
    /// </summary>
    private static readonly Lazy<StageWindow> Battle = new(static () =>
    {
        // The number of soldiers who join each side when the first enemies come.
        const int Crowd = 30;
        StageWindow.UseOffscreenDriver();
        var window = new StageWindow(Open, WindowPlace.First, offscreen: true) { DrawsOnDemand = true };
        window.RunOneFrame();
        window.Painter.WaitsForPictures = true;
        if (!window.Stage.RunUntil(static () => Tov_UnitManager.Instance.GetActiveUnitCount(Tov_SideLayer.Enemy) > Crowd))
        {
            throw new InvalidOperationException("The armies don't meet.");
        }

        // The picture is taken in the middle of the fight.
        window.Stage.RunSeconds(2);
        window.Stage.Screen.Resize(Width, Height);
        window.Painter.Draw(window.Stage, Width, Height);
        return window;

        static Stage Open()
        {
            Stage stage = BenchStage.Open();
            new Tov_Language().SetLanguage("English");
            new BattleTrial { Stage = 113, Level = 124, Squad = [2017, 2011, 4003, 4010, 1016], Crowd = Crowd }.Begin();
            return stage;
        }
    });

    /// <summary>
    /// The measurements in their order. Batches are counted first, since the comparison with the bare batch switches off the widgets of the battle that
    /// both share.
    /// </summary>
    public static readonly Measurement[] All =
    [
        new("drawing a battle of two armies, batches", Bound: 40, "batches", static () => Battle.Value.Painter.Batches),
        new("drawing a battle of two armies, against bare SpriteBatch", Bound: 1.5, "times", AgainstSpriteBatch),
        new("textures on the card, battles in all fifteen lands", Bound: 400, "MB", MostTextures),
    ];

    private static double AgainstSpriteBatch()
    {
        StageWindow window = Battle.Value;

        // Widgets are cut off at the edges of their lists, which the bare batch can't do. So only the battlefield is compared.
        foreach (Node screen in window.Stage.Roots.Where(static root => root.GetBelow<Canvas>() != null && root.GetBelow<SpriteView>() == null))
        {
            screen.SetActive(false);
        }

        Ours();
        List<BareSprite> sprites = SpritesOf(window.Painter.List);
        GraphicsDevice device = window.GraphicsDevice;
        using var batch = new SpriteBatch(device);
        using var target = new RenderTarget2D(device, Width, Height);

        // The two take turns, so that both meet the same load on the machine.
        const int Turns = 41, FramesInTurn = 20;
        return Measurements.Median(Enumerable.Range(0, Turns).Select(_ => TimeOf(Ours) / TimeOf(Bare)));

        static double TimeOf(Action draw) => Measurements.Median(repeats: 1, FramesInTurn, draw);

        void Ours() => window.Painter.Draw(window.Stage, Width, Height);

        void Bare()
        {
            device.SetRenderTarget(target);
            device.Clear(Color.Black);
            batch.Begin(samplerState: SamplerState.LinearClamp, rasterizerState: RasterizerState.CullNone);
            foreach (BareSprite sprite in sprites)
            {
                batch.Draw(sprite.Texture, sprite.At, sprite.Part, sprite.Colour, sprite.Turn, Vector2.Zero, sprite.Scale, SpriteEffects.None, 0);
            }

            batch.End();
            device.SetRenderTarget(null);
        }
    }

    /// <summary>The quads that the game has drawn, as sprites of the bare batch.</summary>
    private static List<BareSprite> SpritesOf(DrawList list)
    {
        var sprites = new List<BareSprite>();
        for (int i = 0; i < list.Count; i++)
        {
            Texture2D texture = list[i].Texture;
            sprites.AddRange(list[i].Vertices.Take(list[i].VertexCount).Chunk(4).Select(quad => SpriteOf(texture, quad)));
        }

        return sprites;
    }

    /// <param name="quad">Its corners: the upper left, upper right, lower left and lower right one.</param>
    private static BareSprite SpriteOf(Texture2D texture, VertexPositionColorTexture[] quad)
    {
        (VertexPositionColorTexture corner, VertexPositionColorTexture opposite) = (quad[0], quad[3]);

        // The part of the texture, in its pixels. The quad may show it mirrored.
        var size = new Vector2(texture.Width, texture.Height);
        Vector2 from = Vector2.Min(corner.TextureCoordinate, opposite.TextureCoordinate) * size;
        Vector2 to = Vector2.Max(corner.TextureCoordinate, opposite.TextureCoordinate) * size;
        Vector2 extent = Vector2.Max(to - from, Vector2.One);

        // The quad's upper and left edge.
        Vector3 right = quad[1].Position - corner.Position;
        Vector3 down = quad[2].Position - corner.Position;
        bool isMirrored = Vector3.Cross(right, down).Z < 0;
        return new BareSprite(
            texture,
            Part: new Rectangle(from.ToPoint(), extent.ToPoint()),
            At: new Vector2(corner.Position.X, corner.Position.Y),
            Turn: MathF.Atan2(right.Y, right.X),
            Scale: new Vector2(right.Length(), isMirrored ? -down.Length() : down.Length()) / extent,
            corner.Color);
    }

    /// <summary>
    /// The most megabytes of textures that the painter holds at any time, through the last battle of each land. Between two battles it also gets the lobby's
    /// pictures.
    /// </summary>
    private static double MostTextures()
    {
        const int Seconds = 20, MillisecondsOfFrame = 5;
        Painter painter = Battle.Value.Painter;
        long most = 0;
        for (int land = 1; land <= Tov_Data.Chapters; land++)
        {
            using Stage stage = BenchStage.Open();
            stage.Screen.Resize(Width, Height);
            stage.Packages.ImageWanted += painter.Prepare;
            foreach (string package in (string[])["lobby", "menuui", "heroicon", "uicharacterthumnail", "treasureicon", "skillicon", $"map{land:00}"])
            {
                stage.Packages.Open(package)!.PreparePictures();
            }

            // The stage is still empty, but the pictures of the lobby and of the land go to the card meanwhile.
            Draw(stage, frames: 100);
            new Tov_Language().SetLanguage("English");
            int lastStage = land * Tov_Data.StagesInChapter;
            new BattleTrial { Stage = lastStage, Level = lastStage }.Begin();
            for (int second = 0; second < Seconds; second++)
            {
                stage.RunSeconds(1);
                Draw(stage, frames: 2);
            }
        }

        return most / 1e6;

        void Draw(Stage stage, int frames)
        {
            for (int frame = 0; frame < frames; frame++)
            {
                painter.Draw(stage, Width, Height);
                most = Math.Max(most, painter.TextureBytes);

                // Images are uploaded while frames pass, so each frame must take some time.
                Thread.Sleep(MillisecondsOfFrame);
            }
        }
    }

    private readonly record struct BareSprite(Texture2D Texture, Rectangle Part, Vector2 At, float Turn, Vector2 Scale, Color Colour);
}
