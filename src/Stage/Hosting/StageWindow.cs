using System.Diagnostics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = System.Numerics.Vector2;

namespace Stagecraft;

/// <summary>The native window with a stage in it. Without a display it draws all the same, for pictures.</summary>
public sealed partial class StageWindow : Game
{
    private readonly GraphicsDeviceManager graphics;
    private readonly Func<Stage> open;
    private readonly WindowPlace openingPlace;
    private readonly bool isOffscreen;
    private readonly WindowInput input;
    private WindowPlacement placement = null!;
    private Painter? painter;

    /// <summary>Puts the painter's picture on the window.</summary>
    private SpriteBatch? copier;

    private bool waitsForMonitor = true;
    private bool mustRestart;

    /// <summary>The scene of the last frame, or -1 before the first one.</summary>
    private int lastScene = -1;

    /// <summary>What drawing and other work between two frames of the stage has taken.</summary>
    private TimeSpan timeBetweenFrames;
    private bool isHidden;

    /// <summary>The icon that the window gets as soon as its pixels are read, or null when nothing is to be changed.</summary>
    private (int Side, Task<byte[]> Pixels)? icon;

    /// <param name="open">Makes the stage, at the start and at each restart.</param>
    /// <param name="place">Where the window opens.</param>
    /// <param name="offscreen">Shows no window and doesn't wait for the clock.</param>
    public StageWindow(Func<Stage> open, WindowPlace place, bool offscreen)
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

    /// <summary>The number of frames that the stage plays for each one of the window: more than 1 lets the game run faster.</summary>
    public int Speed { get; set; } = 1;

    /// <summary>The time that the last frame of the stage took, with the drawing and the uploads before it.</summary>
    public TimeSpan FrameTime { get; private set; }

    /// <summary>The time for which the last frame waited for servers and downloads.</summary>
    public TimeSpan OutsideTime { get; private set; }

    /// <summary>Raised after each frame of the stage. Tours and galleries go on here.</summary>
    public event Action? FramePlayed;

    public WindowPlace CurrentPlace => placement.Place;

    /// <summary>Makes the window stand out in the task bar until the player turns to it.</summary>
    public void AskForAttention() => NativeWindow.AskForAttention(Window.Handle);

    /// <summary>Takes a sprite as the window's icon, as soon as its pixels are read.</summary>
    public void ShowIcon(Sprite sprite)
    {
        SpriteImage image = sprite.Image!;
        int side = Math.Max(image.Width, image.Height);
        icon = (side, Task.Run(() => PutIntoSquare(image.ReadInside(), image.Width, image.Height, side)));
    }

    /// <summary>Ends the stage after this frame and opens a new one, as if the program had been started again.</summary>
    public void Restart() => mustRestart = true;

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
        placement = new WindowPlacement(Window.Handle, openingPlace);
        if (!isOffscreen)
        {
            placement.MoveWindow();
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
            placement.Watch();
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

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        // When the game or the system ends the program, nobody is asked.
        if (input.TakeWasClosed() && !Stage.Device.MayClose())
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

    internal void ToggleFullScreen() => placement.ToggleFullScreen();

    private void PlayFrame()
    {
        if (isOffscreen || Stage.Setup.IsScripted)
        {
            // A script counts in frames. On a busy machine too many of them would pass before a server's answer comes, so the frame waits for that.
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

    private void SetIcon()
    {
        if (icon is (int side, { IsCompletedSuccessfully: true } pixels))
        {
            icon = null;
            NativeWindow.SetIcon(Window.Handle, pixels.Result, side, side);
        }
    }

    /// <summary>Puts a picture into the middle of a transparent square, because some systems stretch any other icon.</summary>
    private static byte[] PutIntoSquare(byte[] pixels, int width, int height, int side)
    {
        const int PixelLength = 4;
        var square = new byte[side * side * PixelLength];
        int left = (side - width) / 2, top = (side - height) / 2;
        for (int row = 0; row < height; row++)
        {
            Array.Copy(pixels, row * width * PixelLength, square, (((top + row) * side) + left) * PixelLength, width * PixelLength);
        }

        return square;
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
            if (!Stage.Setup.IsScripted)
            {
                // A script's frames mustn't depend on how fast the pictures come.
                Stage.Screen.ExpectPictures();
            }
        }

        Stage.Input.ComposingTaken += input.ForgetComposing;
        Stage.Device.QuitAsked += Exit;
        Stage.Device.Vibrated += Shake;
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

            // Before each frame the framework keeps a core busy for two milliseconds. In the background it sleeps instead and then plays three frames at
            // once, which nobody sees.
            InactiveSleepTime = away ? TimeSpan.FromSeconds(3 * Clock.FrameTime) : TimeSpan.Zero;
        }
    }
}
