namespace Hollin.TovRPG;

/// <summary>The pages of the arena's menu, by their places in its list.</summary>
public enum Tov_PvpPageType
{
    None = -1,
    Formation = 0,
    Ranking = 1,
    MyRecord = 2,

    /// <summary>The winners of past seasons.</summary>
    RankerRecord = 3,
    MatchLobby = 4,
    Upgrade = 5,
}

/// <summary>A page of the arena's menu.</summary>
public class Tov_PvpPage : Tov_PageUI
{
    public Tov_PvpMenuUI? MenuUI => menuUI as Tov_PvpMenuUI;

    protected static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>
    /// The player's standing in the arena that is being played. The field of the same name in <see cref="Tov_UserInfo"/> is always that of the
    /// regular arena, and never that of the limit battle.
    /// </summary>
    protected static Tov_PvpManager pvpManager => Player.PvpManager;

    /// <summary>Brings the open page up to date after the server has sent the player's standing.</summary>
    public virtual void SetInfo()
    {
    }
}
