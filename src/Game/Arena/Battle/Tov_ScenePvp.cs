namespace Hollin.TovRPG;

/// <summary>
/// The scene of the arena, and of the limit battle, to which no screen leads. It turns the answer of a search into the opponent before the duel is set up.
/// </summary>
public sealed class Tov_ScenePvp() : BattleScene("PvpScene", Tov_SceneGameType.PVP)
{
    /// <summary>The search that has found the opponent. It is set just after the change to this scene has begun.</summary>
    public Tov_NetPvpMatchUser? matchUser;

    private static Tov_PvpManager Arena => Tov_UserInfo.Instance.PvpManager;

    protected override void Open() => SetPvpUser();

    /// <summary>
    /// Sets up the duel with the opponent whom the main scene's search has found. Should the scene ever open without a search, it searches by itself.
    /// </summary>
    public void SetPvpUser()
    {
        if (matchUser == null)
        {
            RequestPvpMatchUser();
        }
        else
        {
            SetPvpUserInfo();
        }
    }

    public void RequestPvpMatchUser()
    {
        matchUser = Arena.MatchRequest();
        Tov_SceneController.Instance.Ask(matchUser, show: _ => ResultPvpMatchUser());
    }

    public void ResultPvpMatchUser() => SetPvpUserInfo();

    /// <summary>Makes the opponent of the answer and sets up the duel. Without an opponent the player goes back to the world's map.</summary>
    public void SetPvpUserInfo()
    {
        if (matchUser?.resultInfo.target_info is not { } target)
        {
            Popups.Message(Tov_Language.STR(MessageKey.NoOpponentFound))?.closed = static () => Tov_GameManager.Instance.SetWorldScene((int)Tov_MenuType.None);
            return;
        }

        var user = Tov_PvpUser.From(target);
        Arena.matchPlayer = user;
        Tov_PvpUserInfo.Instance.SetUserInfo(user);
        base.Open();
    }
}
