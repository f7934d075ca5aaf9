using System.Diagnostics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = System.Numerics.Vector2;

namespace Stagecraft;

// What the window shows, and pictures of that.
public sealed partial class StageWindow
{
    /// <summary>Frames for which the picture shakes, where a phone would vibrate.</summary>
    private const int ShakenFrames = 12;

    /// <summary>The number of frames for which the picture still shakes.</summary>
    private int framesToShake;

    public Painter Painter => painter ?? throw new InvalidOperationException("The window isn't open yet.");

    /// <summary>Whether the window draws only when a picture is asked for.</summary>
    public bool DrawsOnDemand { get; set; }

    /// <summary>The size in pixels of what the window shows.</summary>
    private (int Width, int Height) PictureSize =>
        (Math.Max(1, GraphicsDevice.PresentationParameters.BackBufferWidth), Math.Max(1, GraphicsDevice.PresentationParameters.BackBufferHeight));

    /// <summary>
    /// Whether this frame is drawn. A minimised window needs no pictures, and the black screen that saves power asks for fewer. The frames of the
    /// stage go on all the same.
    /// </summary>
    protected override bool BeginDraw()
    {
        int framesPerPicture = Math.Max(1, Clock.FramesPerSecond / Math.Max(1, Stage.Device.FrameRate));
        return !DrawsOnDemand && !Stage.IsAway && Stage.Clock.Frame % framesPerPicture == 0 && base.BeginDraw();
    }

    protected override void Draw(GameTime gameTime)
    {
        long start = Stopwatch.GetTimestamp();
        Stage.Screen.Jolt = NextJolt();
        DrawStage();
        Stage.Screen.TellDrawn(Stage.Clock.Frame, Painter.IsWhole);
        timeBetweenFrames += Stopwatch.GetElapsedTime(start);
        if (Painter.SkipsPixels)
        {
            // There is nothing to look at. A machine without a graphics card still clears the picture in threads of its own, and the next frame would have to
            // wait for them in the midst of its measurement.
            NativeWindow.FinishDrawing();
            return;
        }

        // The window stays black until the first screen has all its pictures.
        GraphicsDevice.Clear(Color.Black);
        if (!Stage.Screen.HasDrawnAll(since: 0))
        {
            return;
        }

        copier!.Begin(blendState: BlendState.Opaque, samplerState: SamplerState.PointClamp);
        copier.Draw(Painter.Target, Microsoft.Xna.Framework.Vector2.Zero, Color.White);
        copier.End();
    }

    /// <summary>Draws now and writes the picture.</summary>
    public void SavePicture(string file)
    {
        bool waited = Painter.WaitsForPictures;
        Painter.WaitsForPictures = true;
        DrawStage();
        Painter.WaitsForPictures = waited;
        Painter.Save(file);

        // The framework frees what was disposed when it shows a picture, and a window that draws on demand would never show one.
        GraphicsDevice.Present();
    }

    /// <summary>Draws now without some graphics, for measuring what lies behind them.</summary>
    /// <returns>The colour at each point of the screen.</returns>
    public Func<Vector2, Colour> LookBehind(Func<Graphic, bool> isLeftOut)
    {
        int width = GraphicsDevice.PresentationParameters.BackBufferWidth;
        int height = GraphicsDevice.PresentationParameters.BackBufferHeight;
        Color[] pixels = Painter.ReadWithout(isLeftOut, Stage, width, height);
        return point =>
        {
            (int x, int y) = ToPixels(point, width, height);
            Color pixel = pixels[(Math.Clamp(y, 0, height - 1) * width) + Math.Clamp(x, 0, width - 1)];
            return new Colour(pixel.R / 255f, pixel.G / 255f, pixel.B / 255f);
        };
    }

    /// <summary>Draws now, and gives the sprites that were painted.</summary>
    public IReadOnlySet<SpriteView> FindSprites()
    {
        (int width, int height) = PictureSize;
        return Painter.FindSprites(Stage, width, height);
    }

    /// <summary>Turns screen units into the window's pixels, which count from its top.</summary>
    public (int X, int Y) ToPixels(Vector2 point) => ToPixels(point, Window.ClientBounds.Width, Window.ClientBounds.Height);

    /// <summary>Turns the window's pixels into screen units, which count from below.</summary>
    internal Vector2 ToScreen(int x, int y)
    {
        Screen screen = Stage.Screen;
        float scale = screen.PixelScale;
        float left = (Window.ClientBounds.Width - (screen.Width * scale)) / 2;
        float bottom = (Window.ClientBounds.Height + (screen.Height * scale)) / 2;
        return new Vector2((x - left) / scale, (bottom - y) / scale);
    }

    private void DrawStage()
    {
        (int width, int height) = PictureSize;
        Painter.Draw(Stage, width, height);
    }

    private void Shake() => framesToShake = ShakenFrames;

    /// <summary>The shift of the picture in screen units, which is 0 unless it shakes. Then it changes sides every two frames.</summary>
    private float NextJolt()
    {
        const int Width = 5;
        if (framesToShake == 0)
        {
            return 0;
        }

        bool goesRight = framesToShake % 4 < 2;
        framesToShake--;
        return goesRight ? Width : -Width;
    }

    private (int X, int Y) ToPixels(Vector2 point, int width, int height)
    {
        Vector2 fromMiddle = (point - (Stage.Screen.Size / 2)) * Stage.Screen.PixelScale;
        return ((width / 2) + (int)fromMiddle.X, (height / 2) - (int)fromMiddle.Y);
    }
}
