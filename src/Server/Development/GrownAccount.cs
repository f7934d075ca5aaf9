using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// An account that has played one hour a day. It is as far as the residents are after as many days: table <see cref="ProgressCurve"/> has their curve of
/// progress. It is in no guild.
/// </summary>
/// <param name="Days">For how long it has played. 0 is a new account, and after 7 days everything is unlocked.</param>
/// <param name="Prepare">Changes the account further before anybody loads it; see <see cref="AccountGifts"/>.</param>
internal sealed partial record GrownAccount(int Days, Action<Call>? Prepare = null)
{
    /// <summary>The nickname of an account that is given no other.</summary>
    public const string UsualName = "Sorrel7";

    public string Nickname { get; init; } = UsualName;

    /// <summary>Whether the day's popups open in the lobby, as they do for a player. Otherwise the lobby is free at once.</summary>
    public bool MeetsPopups { get; init; }

    /// <summary>Turns an empty stage into the game, which goes to this account's lobby by itself. An account that exists already stays as it is.</summary>
    public void Enter(Stage stage, LocalServer server, GameSettings settings)
    {
        GameStart.Furnish(stage, settings with
        {
            ServerAddress = server.BaseAddress,
            Downloads = false,
            SignsInAsGuest = true,
            ShowsDayPopups = MeetsPopups,
        });
        string member = stage.Service<DesktopPublisher>().GuestMember;
        if (server.Game.Do(userKey: 0, call => call.Accounts.LoginOf(member)) == null)
        {
            // Whoever tries the game out can buy things in the store at once.
            stage.Service<DesktopPublisher>().FillPurse();
            int stages = server.Game.Do(Create(server.Game, member), static call => call.Get<CampaignBook>().Won);

            // The lobby has told this player already what these stages unlock.
            foreach (int unlock in UnlockStage.All.Where(unlock => unlock <= stages))
            {
                stage.Preferences.Set(UnlockStage.AnnouncedKey(unlock), 1);
            }

            SilenceGuides(stage);
        }
    }

    /// <summary>Keeps all modes from starting their guides on this device.</summary>
    public static void SilenceGuides(Stage stage)
    {
        foreach (TutorialType guide in Tov_TutorialManager.ModeGuides.Keys)
        {
            stage.Preferences.Set(PreferenceKey.GuideSeen(guide), 1);
        }
    }

    /// <summary>Makes the account for a guest login and returns its key.</summary>
    public int Create(GameServer server, string member)
    {
        int userKey = server.Do(userKey: 0, call =>
        {
            int key = call.Accounts.Make(Nickname, call.Now.AddDays(-Days)).UserKey;
            call.Accounts.Link(new Login(member, (int)Tov_SNS.GUEST, key));
            call.Server.BackUpSoon();
            return key;
        });
        return server.Do(userKey, call =>
        {
            call.SkipTutorial();
            if (Days > 0)
            {
                Grow(call);
            }

            Prepare?.Invoke(call);
            return userKey;
        });
    }
}
