using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Takes the place of the service that counts where players come from. It writes the events into the log.</summary>
public sealed class AttributionService
{
    public void Send(string name, string key, string value) => Log.Info($"Attribution event {name}: {key} = {value}");
}

/// <summary>Takes the place of the service that shows achievements. It writes them into the log.</summary>
public sealed class GamesService
{
    public bool IsSignedIn { get; private set; }

    public string UserName { get; private set; } = "";

    public string UserId { get; private set; } = "";

    public void Activate() => Log.Info("The games service is active.");

    public void SignIn(Action<bool> answered)
    {
        UserName = Environment.UserName;
        UserId = Stage.Current.Service<DesktopPublisher>().UserOf("GAMES");
        IsSignedIn = true;
        answered(true);
    }

    /// <param name="percent">How far the achievement is. 100 completes it.</param>
    public void ReportProgress(string achievement, float percent) => Log.Info($"Achievement {achievement}: {percent} %");

    public void ShowAchievements() => Log.Info("The games service shows its achievements.");
}
