using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Stands in for the service that counts where players come from. It only writes its events to the log.</summary>
public sealed class AttributionService
{
    public void Send(string name, string key, string value) => Log.Info($"Attribution event {name}: {key} = {value}");
}

/// <summary>Stands in for the service that shows achievements. It only writes them to the log.</summary>
public sealed class GamesService
{
    public bool IsSignedIn { get; private set; }

    public string UserName { get; private set; } = "";

    public string UserId { get; private set; } = "";

    public void Activate() => Log.Info("The games service is active.");

    public void SignIn(Action<bool> answered)
    {
        UserName = Environment.UserName;
        UserId = "GAMES-1";
        IsSignedIn = true;
        answered(true);
    }

    /// <param name="percent">How far the player is. 100 completes the achievement.</param>
    public void ReportProgress(string achievement, float percent) => Log.Info($"Achievement {achievement}: {percent} %");

    public void ShowAchievements() => Log.Info("The games service shows its achievements.");
}
