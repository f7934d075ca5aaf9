using Hollin.TovRPG.Desktop.Gallery;
using Hollin.TovRPG.Server;
using Microsoft.Xna.Framework.Graphics;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>Puts settings, local servers, the window and the game together and lets them run.</summary>
internal sealed class DesktopProgram(Options options) : ITourHost
{
    public const string Title = "Tov";

    // Exit codes.
    private const int Passed = 0, Failed = 1, CanNotRun = 2;

    /// <summary>The exit code by which a shell knows a program that was asked to end.</summary>
    private const int EndedFromOutside = 143;

    /// <summary>How long a game that was just quit may take to end before a new one refuses to start on the same folder.</summary>
    private static readonly TimeSpan EndOfFormerGame = TimeSpan.FromSeconds(6);

    /// <summary>Whether nobody looks at the window: it stays hidden, and only pictures are taken of it.</summary>
    private readonly bool isOffscreen = options.IsHeadless || options.Gallery != null;

    private readonly PlayerFolder folder = new(options.Data);

    /// <summary>The errors of all threads count for a script, those of the server too.</summary>
    private readonly LogWatch? watch = options.IsScripted ? new LogWatch() : null;
    private GameSession session = null!;
    private StageWindow window = null!;
    private EndSignals endSignals = null!;

    /// <summary>The log of the player's own game. There is none while the gallery, a page of it or a single battle plays.</summary>
    private RunLog? log;

    /// <summary>The exit code, as far as it is known.</summary>
    private int result;

    /// <summary>The tour or gallery that plays, until it has come to its end.</summary>
    private IScriptRun? script;

    /// <summary>Whether a reminder that couldn't be shown has to be announced by the window. Another thread sets it.</summary>
    private volatile bool wantsAttention;

    public Stage Stage => window.Stage;

    public TimeSpan FrameTime => window.FrameTime;

    public TimeSpan OutsideTime => window.OutsideTime;

    /// <summary>Whether a player sits before the window, and no script plays in it.</summary>
    private bool HasPlayer => !isOffscreen && options.Tour == null;

    /// <summary>Runs the program and returns its exit code.</summary>
    public int Run()
    {
        StageWindow.Prepare(Title);
        if (isOffscreen)
        {
            StageWindow.UseOffscreenDriver();
        }
        else
        {
            StageWindow.FindInputMethod();
        }

        // All stages and threads of the program find the same watch.
        LogWatch.Finder = () => watch;
        session = new GameSession(folder, options);
        if (GameFiles.FindFault(options.Language) is { } missing)
        {
            TellOfMissingFiles(missing);
        }
        else if (session.IsBare)
        {
            // Pages of the gallery and single battles need no files of the player.
            PlayInWindow(session.Open, keepsPlace: HasPlayer);
        }
        else
        {
            PlayInFolder();
        }

        if (options.IsDataTemporary)
        {
            Directory.Delete(options.Data, recursive: true);
        }

        foreach (string fault in watch?.Finish() ?? [])
        {
            Console.Error.WriteLine($"{options.Tour ?? "gallery"}: {fault}");
            result = Failed;
        }

        return result;
    }

    public void Restart()
    {
        session.Restart();
        window.Restart();
    }

    /// <summary>Opens a new stage after this frame: the game for a page that needs it, or else an empty one.</summary>
    public void RestartFor(GamePage? page, string language)
    {
        (session.Page, session.Language) = (page, language);
        Restart();
    }

    public void SavePicture(string file) => window.SavePicture(file);

    public void Resize(int width, int height) => window.Resize(width, height);

    /// <summary>Lists the texts and signs of the screen that stand out too little from what lies behind them.</summary>
    public List<string> CheckContrast() => new ContrastCheck(Stage, window.LookBehind(ContrastCheck.IsMeasured)).Look();

    /// <summary>Lists the figures of the screen of which nothing was painted.</summary>
    public List<string> CheckFigures() => FigureCheck.Look(Stage, window.FindSprites());

    private void TellOfMissingFiles(string missing)
    {
        Console.Error.WriteLine(missing);
        if (HasPlayer)
        {
            StageWindow.ShowMessage(Title, missing);
        }

        result = Failed;
    }

    /// <summary>Plays the game of the player's folder. If that isn't possible, the window only tells the player why.</summary>
    private void PlayInFolder()
    {
        using FolderLock? folderLock = FolderLock.Take(folder.Path, EndOfFormerGame);
        if (options.HasUsualData)
        {
            folder.CloseToOthers();
        }

        if (folder.FindRefusal(folderLock) is { } refusal)
        {
            if (HasPlayer)
            {
                PlayInWindow(() => session.OpenRefusal(refusal), keepsPlace: false);
            }

            result = Failed;
            return;
        }

        using (log = new RunLog(folder.Path))
        {
            PlayInWindow(session.Open, keepsPlace: HasPlayer);
        }
    }

    /// <summary>Opens the window, plays in it and closes it.</summary>
    /// <param name="open">Opens the first stage, and another one after each restart.</param>
    /// <param name="keepsPlace">Whether the window opens at the same place the next time.</param>
    private void PlayInWindow(Func<Stage> open, bool keepsPlace)
    {
        window = MakeWindow(open);
        using (window)
        using (endSignals = new EndSignals())
        {
            Play(keepsPlace);

            // From here on nothing can be lost, so the guard may end the program if the window doesn't close.
            session.Dispose();
            log?.End();
            ExitGuard.Watch(() => watch?.Finish() is { Length: > 0 } ? Failed : result);
        }
    }

    /// <summary>Plays until the game or the script is over, or the window is closed.</summary>
    private void Play(bool keepsPlace)
    {
        if (!isOffscreen && !StageWindow.HasDisplay)
        {
            Console.Error.WriteLine("There is no display to open the window on. With --headless the game runs without one, and still takes pictures.");
            result = CanNotRun;
            return;
        }

        if (!TryBeginScript())
        {
            result = CanNotRun;
            return;
        }

        RunWindow();
        if (script != null && result != CanNotRun)
        {
            Console.Error.WriteLine($"{options.Tour ?? "gallery"}: the game ended before the last step.");
            result = Failed;
        }

        // A window that couldn't open has no place to remember.
        if (keepsPlace && (result is Passed or EndedFromOutside))
        {
            folder.WriteWindow(window.CurrentPlace);
        }
    }

    private StageWindow MakeWindow(Func<Stage> open)
    {
        // The window opens its stage only when it runs. By then it is in the field "window", which Furnish uses.
        var made = new StageWindow(() => Furnish(open()), isOffscreen ? WindowPlace.First : folder.ReadWindow(), isOffscreen)
        {
            Speed = options.Speed,
            IsFixedTimeStep = !isOffscreen || options.IsRealTime,
            DrawsOnDemand = isOffscreen && options.Draw == null,
        };
        made.Window.Title = Title;
        made.FramePlayed += PassOnAttention;
        made.FramePlayed += ExitWhenTold;
        made.FramePlayed += FollowScript;
        return made;
    }

    /// <summary>Gives a new stage what the desktop offers to a player.</summary>
    private Stage Furnish(Stage stage)
    {
        window.Painter.SkipsPixels = options.Draw == "no-pixels";
        log?.TellOfFormerRun(stage);
        if (options.IsHeadless || options.IsScripted)
        {
            return stage;
        }

        stage.Device.Alarms.Rang += alarm => DesktopServices.Notify(alarm, failed: () => wantsAttention = true);
        if (stage.Packages.Open("title")?.Get<Sprite>("logo-1") is { } icon)
        {
            window.ShowIcon(icon);
        }

        return stage;
    }

    /// <summary>Begins the gallery, a tour or the way to a page, which then go on with each frame. Returns false for a tour that can't be read.</summary>
    private bool TryBeginScript()
    {
        if (options.Gallery is { } pictures)
        {
            script = new GalleryRun(this, pictures, options.GalleryNames, options.Share);
        }
        else if (options.Tour is { } file)
        {
            var tour = new TourRun(file, window, this);
            if (!tour.CanBegin)
            {
                return false;
            }

            script = tour;
        }

        if (session.Page is GamePage page)
        {
            IEnumerator<object?> route = page.Reach(this, Console.Error.WriteLine).GetEnumerator();
            window.FramePlayed += () => route.MoveNext();
        }

        return true;
    }

    /// <summary>Runs the window until it is closed.</summary>
    private void RunWindow()
    {
        if (!window.DrawsOnDemand && window.Speed == 1)
        {
            // Only somebody who watches the game at its usual speed would notice the pauses for compiling.
            Precompiler.Start(typeof(Stage).Assembly, typeof(Tov_GameManager).Assembly);
        }

        try
        {
            window.Run();
        }
        catch (NoSuitableGraphicsDeviceException fault)
        {
            Console.Error.WriteLine($"There is no OpenGL 3 to draw with: {fault.InnerException?.Message ?? fault.Message}");
            StageWindow.ShowMessage(Title, session.ReadForBox("mishap_no_graphics"));
            result = CanNotRun;
        }
    }

    private void ExitWhenTold()
    {
        if (endSignals.HaveCome)
        {
            result = EndedFromOutside;
            window.Exit();
        }
    }

    /// <summary>Lets the window ask for attention, which only its own thread can do.</summary>
    private void PassOnAttention()
    {
        if (wantsAttention)
        {
            wantsAttention = false;
            window.AskForAttention();
        }
    }

    /// <summary>Goes on with the tour or the gallery after a frame, and closes the window when it is over.</summary>
    private void FollowScript()
    {
        if (script?.Advance() == false)
        {
            result = script.HasPassed ? Passed : Failed;
            script = null;
            window.Exit();
        }
    }
}
