using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page of the guild menu.</summary>
public class Tov_GuildPage : Tov_PageUI
{
    public enum PageType
    {
        None = -1,
        Join = 0,
        Create = 1,
        Home = 2,
        Manage = 3,
        Ranking = 4,
        Raid = 5,
    }

    [State]
    public Tov_GuildUI guildUI;

    /// <summary>Whether a page that was closed is still saving, as only the manage page does. The next page opens only after that.</summary>
    [State]
    public bool closeWait;

    protected static Tov_UserInfo Player => Tov_UserInfo.Instance;

    protected static Tov_GuildManager Guild => Player.guildManager;

    public override void InitPanel() => guildUI = (Tov_GuildUI)menuUI!;

    /// <summary>
    /// Counts down to the season's end. Then all scores on the page are out of date, so it leads back to the hub, which shows the result.
    /// </summary>
    protected void ShowSeasonTime(Countdown countdown, DateTime end, string sentence = "value_Guild_season_time") =>
        countdown.Run(end, left => Tov_Language.STR_C(sentence, GuildLook.TimeColour, left), onEnd: () =>
        {
            // If the season ended while the page was closed, this runs as it opens again. The page then loads the new season by itself.
            if (bOpen)
            {
                TellSeasonEnd();
                guildUI.Leave();
            }
        });

    protected static void TellSeasonEnd() => Popups.Message(Tov_Language.STR("value_popup_Guild_season_end"));
}
