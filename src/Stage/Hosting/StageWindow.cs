using System.Diagnostics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = System.Numerics.Vector2;

namespace Stagecraft;

/// <summary>The native window with a stage in it. Without a display it draws all the same, for pictures.</summary>
public sealed class StageWindow : Game
{
    /// <summary>Frames for which the picture shakes, where a phone would vibrate.</summary>
    private const int ShakenFrames = 12;

    private static InputMethod? inputMethod;

    private readonly GraphicsDeviceManager graphics;
    private readonly Func<Stage> open;
    private readonly WindowPlace openingPlace;
    private readonly bool isOffscreen;
    private readonly WindowInput input;
    private WindowFrame frame = null!;
    private Painter? painter;

    /// <summary>Puts the painter's picture on the window.</summary>
    private SpriteBatch? copier;
    private bool waitsForMonitor = true;
    private bool mustRestart;

    /// <summary>The number of frames for which the picture still shakes.</summary>
    private int shake;

    /// <summary>The scene of the last frame, or -1 before the first one.</summary>
    private int lastScene = -1;

    /// <summary>What drawing and other work between two frames of the stage has taken.</summary>
    private TimeSpan timeBetweenFrames;
    private bool isHidden;

    /// <summary>The icon that the window gets as soon as its pixels are read, or null when nothing is to be changed.</summary>
    private (Sprite Sprite, Task<byte[]> Pixels)? icon;

    /// <param name="open">Makes the stage, at the start and at each restart.</param>
    /// <param name="place">Where the window opens.</param>
    /// <param name="offscreen">Opens no window and doesn't wait for the clock.</param>
    public StageWindow(Func<Stage> open, WindowPlace place, bool offscreen = false)
    {
        this.open = open;
        openingPlace = offscreen ? place : place.FitTo(NativeWindow.Screens());
        isOffscreen = offscreen;
        input = new WindowInput(this, inputMethod);
        graphics = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            PreferredBackBufferWidth = openingPlace.Width,
            PreferredBackBufferHeight = openingPlace.Height,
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

    /// <summary>The number of frames that are played in the time of one.</summary>
    public int Speed { get; set; } = 1;

    /// <summary>Whether the window draws only when a picture is asked for.</summary>
    public bool DrawsOnDemand { get; set; }

    /// <summary>The time that the last frame of the stage took, with the drawing and the uploads before it.</summary>
    public TimeSpan FrameTime { get; private set; }

    /// <summary>The time for which the last frame waited for servers and downloads.</summary>
    public TimeSpan OutsideTime { get; private set; }

    /// <summary>Raised after each frame of the stage. Tours and galleries go on here.</summary>
    public event Action? FramePlayed;

    public WindowPlace CurrentPlace => frame.Place;

    /// <summary>Whether there is a display for the window. It is known once a window is made.</summary>
    public static bool HasDisplay => NativeWindow.HasDisplay;

    /// <summary>The size in pixels of what the window shows.</summary>
    private (int Width, int Height) PictureSize =>
        (Math.Max(1, GraphicsDevice.PresentationParameters.BackBufferWidth), Math.Max(1, GraphicsDevice.PresentationParameters.BackBufferHeight));

    /// <summary>
    /// Lets the graphics library draw without any display. Call before the window is made. Only Linux can do that; elsewhere an offscreen window is
    /// an ordinary one that is hidden.
    /// </summary>
    public static void UseOffscreenDriver()
    {
        if (OperatingSystem.IsLinux())
        {
            NativeWindow.UseDriver("offscreen");
        }
    }

    /// <summary>Tells the window library what every window of the game wants. Call before the window is made.</summary>
    /// <param name="name">By which a Linux desktop's task bar knows the program, instead of that of its file.</param>
    public static void Prepare(string name)
    {
        NativeWindow.NameProgram(name);
        NativeWindow.LeaveGamepadsAlone();
        NativeWindow.HearFirstPress();
    }

    /// <summary>
    /// Lets us ask the input method of a Linux desktop ourselves, without waiting for it. On other systems the window library does it. Call before the
    /// window is made.
    /// </summary>
    public static void FindInputMethod()
    {
        bool isOnXServer = Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }
            && Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") is null or "" or "x11";
        if (OperatingSystem.IsLinux() && isOnXServer)
        {
            inputMethod = InputMethod.Connect();
            if (inputMethod != null)
            {
                NativeWindow.LeaveInputMethodAlone();
            }
        }
    }

    /// <summary>Shows a box of the system until the player has read it. It needs no graphics card, and nothing to draw with.</summary>
    public static void ShowMessage(string title, string message) => NativeWindow.ShowMessage(title, message);

    /// <summary>Makes the window stand out in the task bar until the player turns to it.</summary>
    public void AskForAttention() => NativeWindow.AskForAttention(Window.Handle);

    /// <summary>Takes a sprite as the window's icon, as soon as its pixels are read.</summary>
    public void ShowIcon(Sprite sprite) => icon = (sprite, Task.Run(sprite.Image!.ReadInside));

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

    /// <summary>Turns screen units into the window's pixels, which count from its top.</summary>
    public (int X, int Y) ToPixels(Vector2 point) => ToPixels(point, Window.ClientBounds.Width, Window.ClientBounds.Height);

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
        NativeWindow.SetMinimumSize(Window.Handle, WindowPlace.LeastWidth, WindowPlace.LeastHeight);
        frame = new WindowFrame(Window.Handle, openingPlace);
        if (!isOffscreen)
        {
            frame.Open();
        }

        painter = new Painter(GraphicsDevice);
        copier = new SpriteBatch(GraphicsDevice);
        OpenStage();
    }

    protected override void Update(GameTime gameTime)
    {
        WatchBackground();
        ApplyVerticalSync();
        SetIcon();
        if (isOffscreen)
        {
            HideOnce();
        }
        else
        {
            frame.Watch();
        }

        FitStage();
        input.Read(Stage);
        for (int i = 0; i < Speed && !mustRestart; i++)
        {
            PlayFrame();
        }

        if (lastScene != Stage.Scenes.Current)
        {
            lastScene = Stage.Scenes.Current;
            FreeLastScene();
        }

        if (mustRestart)
        {
            mustRestart = false;
            Stage.Dispose();
            painter!.ForgetImages();
            OpenStage();
        }
    }

    /// <summary>
    /// Whether this frame is drawn. A minimised window needs no pictures, and the black screen that saves power asks for fewer. The frames of the
    /// stage go on all the same.
    /// </summary>
    protected override bool BeginDraw()
    {
        int framesPerPicture = Math.Max(1, (int)MathF.Round(1 / Clock.FrameTime) / Math.Max(1, Stage.Device.FrameRate));
        return !DrawsOnDemand && !Stage.IsAway && Stage.Clock.Frame % framesPerPicture == 0 && base.BeginDraw();
    }

    protected override void Draw(GameTime gameTime)
    {
        long start = Stopwatch.GetTimestamp();
        Stage.Screen.Jolt = NextJolt();
        DrawStage();
        if (!Stage.Setup.IsScripted)
        {
            Stage.Screen.TellDrawn(Stage.Clock.Frame, Painter.IsWhole);
        }

        timeBetweenFrames += Stopwatch.GetElapsedTime(start);
        if (Painter.SkipsPixels)
        {
            // Drawing is only measured, and there is nothing to look at.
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

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        if (input.TakeClosing() && !Stage.Device.MayClose())
        {
            args.Cancel = true;
            NativeWindow.BringUp(Window.Handle);
            return;
        }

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

    internal void ToggleFullScreen() => frame.ToggleFullScreen();

    /// <summary>Turns the window's pixels into screen units, which count from below.</summary>
    internal Vector2 ToScreen(int x, int y)
    {
        Screen screen = Stage.Screen;
        float scale = screen.PixelScale;
        return new Vector2(
            (x - ((Window.ClientBounds.Width - (screen.Width * scale)) / 2)) / scale,
            (((Window.ClientBounds.Height + (screen.Height * scale)) / 2) - y) / scale);
    }

    private void PlayFrame()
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
        FrameTime = Stopwatch.GetElapsedTime(start) + timeBetweenFrames;
        timeBetweenFrames = TimeSpan.Zero;
        FramePlayed?.Invoke();
    }

    /// <summary>Gives the memory of the last scene back to the system before the next one needs its own. A loading screen hides the pause.</summary>
    private void FreeLastScene()
    {
        long start = Stopwatch.GetTimestamp();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        timeBetweenFrames += Stopwatch.GetElapsedTime(start);
    }

    private (int X, int Y) ToPixels(Vector2 point, int width, int height)
    {
        Vector2 fromMiddle = (point - (Stage.Screen.Size / 2)) * Stage.Screen.PixelScale;
        return ((width / 2) + (int)fromMiddle.X, (height / 2) - (int)fromMiddle.Y);
    }

    /// <summary>The shift of the picture in screen units, which is 0 unless it shakes. Then two frames to the right follow two to the left.</summary>
    private float NextJolt()
    {
        const int Width = 5;
        if (shake == 0)
        {
            return 0;
        }

        bool goesRight = shake % 4 < 2;
        shake--;
        return goesRight ? Width : -Width;
    }

    private void SetIcon()
    {
        if (icon is ({ } sprite, { IsCompletedSuccessfully: true } pixels))
        {
            icon = null;
            NativeWindow.SetIcon(Window.Handle, pixels.Result, sprite.Image!.Width, sprite.Image.Height);
        }
    }

    /// <summary>Hides the window once, because the framework shows each one when it begins to run.</summary>
    private void HideOnce()
    {
        if (!isHidden)
        {
            isHidden = true;
            NativeWindow.Hide(Window.Handle);
        }
    }

    private void OpenStage()
    {
        Stage = open();
        FitStage();

        // Pictures that are only saved wait for what they show, so nothing needs to be ready early for them.
        if (!DrawsOnDemand)
        {
            Stage.Packages.ImageWanted += painter!.Prepare;
        }

        Stage.Input.TakenOver += input.ForgetComposing;
        Stage.Device.QuitAsked += Exit;
        Stage.Device.Vibrated += () => shake = ShakenFrames;
    }

    /// <summary>
    /// Tells the stage the window's size. It must know it in every frame and not only when it is drawn: a busy machine plays many frames before each
    /// picture, and a button that then moved under a press would lose it.
    /// </summary>
    private void FitStage()
    {
        (int width, int height) = PictureSize;
        Stage.Screen.Resize(width, height);
    }

    private void DrawStage()
    {
        (int width, int height) = PictureSize;
        Painter.Draw(Stage, width, height);
    }

    private void ApplyVerticalSync()
    {
        if (!isOffscreen && waitsForMonitor != Stage.Device.VerticalSync)
        {
            waitsForMonitor = Stage.Device.VerticalSync;
            NativeWindow.SetVerticalSync(waitsForMonitor);
        }
    }

    /// <summary>Tells the stage when it is in the background. On a desktop that is the minimised window, not the loss of the focus.</summary>
    private void WatchBackground()
    {
        bool away = !isOffscreen && NativeWindow.IsMinimised(Window.Handle);
        if (away != Stage.IsAway)
        {
            Stage.SetBackground(away);
        }
    }
}
