using System.Diagnostics;
using System.Numerics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Microsoft.Xna.Framework.Input;

namespace Stagecraft;

/// <summary>How the window stands on the desktop.</summary>
public sealed record WindowPlace(int X, int Y, int Width, int Height, bool IsFullScreen)
{
    /// <summary>In the middle, wherever that is.</summary>
    public static readonly WindowPlace First = new(-1, -1, 1280, 720, false);
}

/// <summary>The native window with a stage in it. Without a display it draws all the same, for pictures.</summary>
public sealed class StageWindow : Game
{
    private readonly GraphicsDeviceManager graphics;
    private readonly Func<Stage> open;
    private readonly WindowPlace first;
    private readonly bool isOffscreen;
    private readonly WindowInput input;
    private Painter? painter;
    private SpriteBatch? copier;
    private bool isAway;
    private bool mustRestart;
    private int shake;

    /// <param name="open">Makes the stage, at the start and at each restart.</param>
    /// <param name="place">Where the window opens.</param>
    /// <param name="offscreen">Opens no window and doesn't wait for the clock.</param>
    public StageWindow(Func<Stage> open, WindowPlace place, bool offscreen = false)
    {
        this.open = open;
        first = place;
        isOffscreen = offscreen;
        input = new WindowInput(this);
        graphics = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            PreferredBackBufferWidth = place.Width,
            PreferredBackBufferHeight = place.Height,
            HardwareModeSwitch = false,
            SynchronizeWithVerticalRetrace = !offscreen,
        };
        IsMouseVisible = true;
        IsFixedTimeStep = !offscreen;
        TargetElapsedTime = TimeSpan.FromSeconds(Clock.FrameTime);
        InactiveSleepTime = TimeSpan.Zero;
        Window.AllowUserResizing = true;
    }

    public Stage Stage { get; private set; } = null!;

    public Painter Painter => painter ?? throw new InvalidOperationException("The window isn't open yet.");

    /// <summary>Frames played in the time of one.</summary>
    public int Speed { get; set; } = 1;

    /// <summary>Draws only when a picture is asked for.</summary>
    public bool DrawsOnDemand { get; set; }

    /// <summary>What the last frame of the stage took, without its drawing.</summary>
    public TimeSpan FrameTime { get; private set; }

    /// <summary>For how long the last frame waited for what comes from outside.</summary>
    public TimeSpan OutsideTime { get; private set; }

    /// <summary>After each frame of the stage; tours and galleries go on here.</summary>
    public event Action? FramePlayed;

    public WindowPlace CurrentPlace => new(
        Window.Position.X, Window.Position.Y, graphics.IsFullScreen ? first.Width : Window.ClientBounds.Width, graphics.IsFullScreen ? first.Height : Window.ClientBounds.Height, graphics.IsFullScreen);

    /// <summary>Without a display pictures are still drawn, by the graphics library alone. Call before the window is made.</summary>
    public static void UseOffscreenDriver() => Environment.SetEnvironmentVariable("SDL_VIDEODRIVER", "offscreen");

    /// <summary>Ends the stage after this frame and opens a new one, as if the program had been started again.</summary>
    public void Restart() => mustRestart = true;

    /// <summary>Draws now and writes the picture.</summary>
    public void SavePicture(string file)
    {
        bool waited = Painter.WaitsForPictures;
        Painter.WaitsForPictures = true;
        DrawStage();
        Painter.WaitsForPictures = waited;
        Painter.Save(file);
    }

    /// <summary>Makes the window another size, as a player would.</summary>
    public void Resize(int width, int height)
    {
        graphics.PreferredBackBufferWidth = width;
        graphics.PreferredBackBufferHeight = height;
        graphics.ApplyChanges();
        Stage.Screen.Resize(width, height);
    }

    protected override void LoadContent()
    {
        if (first.X >= 0 && !isOffscreen)
        {
            Window.Position = new Point(first.X, first.Y);
        }

        if (first.IsFullScreen && !isOffscreen)
        {
            graphics.ToggleFullScreen();
        }

        painter = new Painter(GraphicsDevice);
        copier = new SpriteBatch(GraphicsDevice);
        OpenStage();
    }

    protected override void Update(GameTime gameTime)
    {
        WatchBackground();
        ApplyVerticalSync();
        input.Read(Stage, IsActive || isOffscreen);
        for (int i = 0; i < Speed && !mustRestart; i++)
        {
            if (isOffscreen || Stage.Setup.IsScripted)
            {
                // A script counts frames, however busy the machine is: they must not overtake what comes from outside.
                long wait = Stopwatch.GetTimestamp();
                Stage.Outside.Wait();
                OutsideTime = Stopwatch.GetElapsedTime(wait);
            }

            long start = Stopwatch.GetTimestamp();
            Stage.RunFrame();
            FrameTime = Stopwatch.GetElapsedTime(start);
            FramePlayed?.Invoke();
        }

        if (mustRestart)
        {
            mustRestart = false;
            Stage.Dispose();
            painter!.ForgetPages();
            OpenStage();
        }
    }

    protected override void Draw(GameTime gameTime)
    {
        // The black screen that saves power asks for fewer pictures, not for fewer frames.
        int skip = Math.Max(1, 60 / Math.Max(1, Stage.Device.FrameRate));
        if (DrawsOnDemand || Stage.Clock.Frame % skip != 0)
        {
            SuppressDraw();
            return;
        }

        DrawStage();
        GraphicsDevice.Clear(Color.Black);
        copier!.Begin(blendState: BlendState.Opaque, samplerState: SamplerState.PointClamp);
        copier.Draw(Painter.Target, new Microsoft.Xna.Framework.Vector2(shake > 0 ? (shake-- % 4 < 2 ? 5 : -5) : 0, 0), Color.White);
        copier.End();
    }

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        Stage.Dispose();
        base.OnExiting(sender, args);
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
        {
            painter?.Dispose();
            copier?.Dispose();
            input.Dispose();
        }

        base.Dispose(disposing);
    }

    internal void ToggleFullScreen() => graphics.ToggleFullScreen();

    /// <summary>From window pixels to screen units, y up.</summary>
    internal System.Numerics.Vector2 ToScreen(Point pixel)
    {
        Screen screen = Stage.Screen;
        float scale = screen.PixelScale;
        return new System.Numerics.Vector2(
            (pixel.X - ((Window.ClientBounds.Width - (screen.Width * scale)) / 2)) / scale,
            (((Window.ClientBounds.Height + (screen.Height * scale)) / 2) - pixel.Y) / scale);
    }

    private void OpenStage()
    {
        Stage = open();
        if (!DrawsOnDemand)
        {
            Stage.Packages.PageWanted += painter!.Prepare;
        }

        Stage.Device.QuitAsked += Exit;
        Stage.Device.Vibrated += () => shake = 12;
    }

    private void DrawStage()
    {
        int width = Math.Max(1, GraphicsDevice.PresentationParameters.BackBufferWidth);
        int height = Math.Max(1, GraphicsDevice.PresentationParameters.BackBufferHeight);
        Stage.Screen.Resize(width, height);
        Painter.Draw(Stage, width, height);
    }

    /// <summary>On a desktop the background is the minimised window, not the loss of the focus.</summary>
    private void ApplyVerticalSync()
    {
        if (!isOffscreen && graphics.SynchronizeWithVerticalRetrace != Stage.Device.VerticalSync)
        {
            graphics.SynchronizeWithVerticalRetrace = Stage.Device.VerticalSync;
            graphics.ApplyChanges();
        }
    }

    private void WatchBackground()
    {
        bool away = !isOffscreen && NativeWindow.IsMinimised(Window.Handle);
        if (away != isAway)
        {
            isAway = away;
            Stage.SetBackground(away);
        }
    }
}
