using System.Globalization;
using System.Numerics;
using Stagecraft;

/// <summary>Writes errors and exceptions of this run to a file in the player's folder, unless the desktop program keeps such a file already.</summary>
public sealed class kErrorLogger : Component
{
    public string logFileName = "log.txt";

    private LogFile? file;

    protected override void OnStarted()
    {
        Node.Root.SurvivesScenes = true;
        if (Log.File == null && Stage.Setup.DataFolder is { } folder)
        {
            file = LogFile.Open(Path.Combine(folder, logFileName));
        }

        if ((Log.File ?? file) is { } open)
        {
            Log.Info(open.Path);
        }
    }

    protected override void OnEnabled() => Stage.Logged += Write;

    protected override void OnDisabled() => Stage.Logged -= Write;

    protected override void OnDestroyed() => file?.Dispose();

    private void Write(LogKind kind, string message, string trace) => file?.Write(kind, message, trace);
}

/// <summary>
/// Shows the milliseconds of a frame, the frames in a second, and the lowest such rate in the last 15 seconds. It switches off vertical synchronisation,
/// so that the game draws up to 60 times a second on any screen. No scene carries it at present.
/// </summary>
public sealed class kFrameChecker : Component
{
    /// <summary>The seconds for which the worst rate stands.</summary>
    private const float WorstStands = 15;

    /// <summary>The rate from which the search for the lowest one begins. The screen never shows so many frames a second.</summary>
    private const float Best = 100;

    /// <summary>How much a frame counts in the mean of the last ones.</summary>
    private const float Weight = 0.1f;

    /// <summary>The height of the text, as a part of the screen's.</summary>
    private const float LineHeight = 0.04f;

    /// <summary>The drawing order of the text, which is that of the topmost screens.</summary>
    private const int OnTop = 1000;

    private double last;

    /// <summary>The seconds that a frame takes, as a mean of the last ones.</summary>
    private float deltaTime;

    private float worst = Best;
    private Text label = null!;

    protected override void OnCreated()
    {
        Stage.Device.VerticalSync = false;
        Stage.Device.FrameRate = 60;
        Node canvas = Stage.Create("FrameChecker", Node);
        canvas.UsePlace();
        canvas.Add<Canvas>().Order = OnTop;
        Node line = canvas.AddChild("Line");
        Place place = line.UsePlace();
        place.AnchorMin = new Vector2(0, 1);
        place.AnchorMax = Vector2.One;
        place.Pivot = new Vector2(0.5f, 1);
        place.Size = new Vector2(0, (int)(Stage.Screen.Height * LineHeight));
        label = line.Add<Text>();
        label.FontSize = place.Size.Y;
        label.Colour = new Colour(0, 1, 1);
        label.TakesPointer = false;
        last = Stage.Clock.RealTime;
        StartRoutine(ResetWorst());
    }

    protected override void OnUpdate()
    {
        double now = Stage.Clock.RealTime;
        deltaTime += ((float)(now - last) - deltaTime) * Weight;
        last = now;
        float rate = 1 / Math.Max(deltaTime, 1e-6f);
        worst = Math.Min(worst, rate);
        label.Value = string.Create(CultureInfo.InvariantCulture, $"{deltaTime * 1000:0.0}ms ({rate:0.0}) //worst : {worst:0.0}");
    }

    private IEnumerator<Wait> ResetWorst()
    {
        while (true)
        {
            worst = Best;
            yield return Wait.Seconds(WorstStands);
        }
    }
}

/// <summary>Tells the log once whether the network answers. No scene carries it at present.</summary>
public sealed class kNetworkChecker : Component
{
    /// <summary>The seconds for which it waits for an answer.</summary>
    private const float Patience = 2;

    /// <summary>A public server that answers pings.</summary>
    public string address = "1.1.1.1";

    protected override void OnStarted() => StartRoutine(Check());

    private IEnumerator<Wait> Check()
    {
        if (Stage.Device.Network() == Reach.Local)
        {
            using var ping = new System.Net.NetworkInformation.Ping();
            Task<System.Net.NetworkInformation.PingReply> answer = ping.SendPingAsync(address, (int)(Patience * 1000));
            float end = Stage.Clock.Time + Patience;
            yield return Wait.Until(() => answer.IsCompleted || Stage.Clock.Time >= end);
            if (answer.IsCompletedSuccessfully && answer.Result.Status == System.Net.NetworkInformation.IPStatus.Success)
            {
                Log.Info("Internet is available! ;)");
                yield break;
            }
        }

        Log.Info("No Internet :(");
    }
}
