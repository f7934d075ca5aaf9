using Stagecraft;

namespace Hollin.TovRPG;

// The game server's account, and where it leads.
public sealed partial class Tov_SceneTitle
{
    // Values of an account's user_status. From 1 to 4 it may not play, and the first two have messages of their own.
    private const int Suspended = 1, Deleted = 2, LastRefusal = 4;

    /// <summary>What the server has said about the account.</summary>
    private Tov_NetUserCheck.ResultInfo? checkedAccount;

    /// <summary>Asks the game server for the account of somebody who has logged in at the publisher, and puts it into the player's state.</summary>
    /// <param name="zpKey">The publisher's id of the player.</param>
    /// <param name="sns">The login provider, a <see cref="Tov_SNS"/>.</param>
    public void CheckSeverUser(string zpKey, int sns) => UI!.Ask(
        new Tov_NetUserCheck(setinfo: true) { data = new() { zp_key = zpKey, sns_type = sns, nation = Player.language } },
        show: EndLogIn,
        known: new() { [Tov_NetErrorCode.CONNECTION_ERROR] = () => UI!.Tell(MessageKey.ServerOutOfReach, RejectClose) },
        failed: code =>
        {
            UI!.EndLogIn();
            if (code != Tov_NetErrorCode.CONNECTION_ERROR)
            {
                // After a lost connection the login ends when the player has closed the message above.
                RejectClose();
            }
        },
        busy: false);

    /// <summary>Takes over what the server has said about the account, and leads the player on. The screen's method of that name only ends its busy sign.</summary>
    public void EndLogIn(Tov_NetUserCheck.ResultInfo account)
    {
        checkedAccount = account;
        UI!.EndLogIn();

        // At each login the components that play the sounds are made anew, with the player's volumes.
        Tov_SoundManager.Instance.Init();
        Route(account);
    }

    /// <summary>Ends the login, since the account may not play. If it is suspended or deleted, the player is told first.</summary>
    public void RejectPopup(int status)
    {
        if (status is Suspended or Deleted)
        {
            UI!.Tell(status == Suspended ? MessageKey.AccountIsSuspended : MessageKey.AccountWasDeleted, RejectClose);
        }
        else
        {
            RejectClose();
        }
    }

    /// <summary>
    /// Opens the game: the opening for somebody without an account or who wants to see it again, and the lobby for everybody else. If the save has a game that
    /// belongs to another provider, the player may expect to find that one here, and is asked before a new one begins.
    /// </summary>
    public void GameEnter()
    {
        if (checkedAccount!.user_key <= 0)
        {
            // An earlier login of this run may have found an account and been refused. Without its key the opening begins a new one.
            Player.userKey = 0;
            if (Stage.Current.Service<DesktopPublisher>().HasNobody)
            {
                Manager.SetIntroScene();
            }
            else
            {
                UI!.AskForNewGame(begin: Manager.SetIntroScene, back: RejectClose);
            }

            return;
        }

        // Both arenas begin anew, without an earlier player's score and upgrades.
        Player.SetPvpData();
        if (bIntroLogin)
        {
            Manager.SetIntroScene();
        }
        else
        {
            Manager.SetMainSceneInit();
        }
    }

    /// <summary>
    /// Lets the player in, unless the account, the server or the client's version is in the way. The game's own server objects only to a client that is too
    /// old.
    /// </summary>
    private void Route(Tov_NetUserCheck.ResultInfo account)
    {
        switch (account.user_status)
        {
            case >= Suspended and <= LastRefusal:
                RejectPopup(account.user_status);
                break;
            case 0 when account.server_status < 0:
                TellMaintenance();
                break;
            case 0 when Manager.versionStatus == Tov_GameManager.UpdateNeeded:
                UI!.TellAgain(MessageKey.UpdateNeeded, UI.MoveMarket);
                break;
            case 0 when Manager.versionStatus == Tov_GameManager.UpdateOffered:
                UI!.AskAgain(MessageKey.UpdateOffered, "Text_option_update", UI.MoveMarket, GameEnter);
                break;
            default:
                // An account with any other status gets in even during maintenance or with an old client.
                GameEnter();
                break;
        }
    }

    /// <summary>Leads to the news on the players' forum or, where there is no forum, back to the login.</summary>
    private void TellMaintenance()
    {
        if (Manager.cafeURL.Length > 0)
        {
            UI!.TellAgain(MessageKey.Maintenance, UI.SendCafe);
        }
        else
        {
            UI!.Tell("title_maintenance", RejectClose);
        }
    }
}
