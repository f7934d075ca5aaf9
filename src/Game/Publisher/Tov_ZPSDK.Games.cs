using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

// The games service, which keeps the player's achievements.
public sealed partial class Tov_ZPSDK
{
    /// <summary>
    /// Whether the games service has answered a sign-in in this run, even if it was refused. Then the game doesn't offer it again. <see
    /// cref="PreferenceKey.SignInOffered"/> is always set with it, and says the same for later runs.
    /// </summary>
    public bool playlogin;

    private readonly GamesService games = new();

    /// <summary>Starts the games service, after each sign-in to the publisher.</summary>
    public void SDKActivate() => games.Activate();

    /// <summary>Offers the games service's sign-in, once on each device.</summary>
    public void GooglePlayLogin()
    {
        Preferences preferences = Stage.Current.Preferences;
        if (preferences.Has(PreferenceKey.SignInOffered) || playlogin || games.IsSignedIn)
        {
            return;
        }

        games.SignIn(_ =>
        {
            // This is logged even if the player has refused. There is no name and no id then.
            ZPUtils.Log($"Google Success = {games.UserName} : {games.UserId}");
            playlogin = true;
            preferences.Set(PreferenceKey.SignInOffered, 1);
        });
    }

    /// <summary>Reports progress towards an achievement.</summary>
    /// <param name="achivename">The achievement's id.</param>
    /// <param name="score">How far the player is, in per cent.</param>
    public void GoogleGetAchievement(string achivename, float score) => games.ReportProgress(achivename, score);

    /// <summary>Shows the achievements, after a sign-in if there was none. Reserved: the game has no button for it.</summary>
    public void ShowAchievement()
    {
        if (games.IsSignedIn)
        {
            games.ShowAchievements();
            return;
        }

        games.SignIn(signedIn =>
        {
            if (signedIn)
            {
                games.ShowAchievements();
            }
        });
    }
}
