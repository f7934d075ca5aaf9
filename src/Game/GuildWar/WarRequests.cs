using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The notices of the war that a player can have seen, by the server's numbers.</summary>
public enum WarNotice
{
    Ready = 1,
    Start = 2,
    Result = 3,

    /// <summary>A card that the ship has picked up. The server has no use for this one, since it tells of a card only once.</summary>
    Card = 4,

    /// <summary>Another thing that the ship has found.</summary>
    Find = 5,
}

/// <summary>The requests and refusals that several screens of the war share.</summary>
public static class WarRequests
{
    /// <summary>The result codes for an enemy who was sunk, for a cell on which another ship lies, and for a move without enough fuel.</summary>
    public const int Sunk = -556, CellTaken = -561, NoFuel = -567;

    /// <summary>Tells the server that a notice was seen. If that fails, the notice simply comes again.</summary>
    public static void Confirm(WarNotice notice)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        var request = new Tov_NetGuildWarPopupConfirm
        {
            data = new() { season_idx = player.guildWarManager.seasonIndex, guild_key = player.guildManager.guildInfo.guildId, type = (int)notice },
        };
        player.Ask(request, busy: false, quiet: true);
    }

    /// <summary>Brings a member's record up to date and shows it.</summary>
    /// <param name="screen">The screen that asks.</param>
    /// <param name="member">A member of either side.</param>
    /// <param name="attack">The order to attack the member, if it lies within reach of the player's ship.</param>
    public static void Inspect(this Component screen, Tov_GuildWarUser member, AttackOrder? attack = null)
    {
        if (member.enemy)
        {
            screen.Ask(EnemyInfo(member), show: answer => ResultGuildUserInfo(member, answer, attack), known: Refusals((Sunk, "value_Guild_war_enemy_kill")));
        }
        else
        {
            // Members of the own guild can also be looked at when there is no war, so this request never finds that it is over.
            screen.Ask(
                new Tov_NetGuildWarPlayerInfo { data = new() { target_user_key = member.userKey } },
                show: answer => ResultGuildPlayerInfo(member, answer));
        }
    }

    public static Tov_NetGuildWarUserInfo EnemyInfo(Tov_GuildWarUser enemy) => new() { data = new() { target_user_key = enemy.userKey } };

    /// <summary>What the map does when a request is refused. Any request may find that the war is over.</summary>
    /// <param name="toasts">More result codes, each with the key of the text that the player reads.</param>
    public static Dictionary<int, Action> Refusals(params (int Code, string Key)[] toasts)
    {
        // If the server doesn't know the enemy, the map still shows an earlier war. That happens after the computer has slept for days.
        Action end = static () => Tov_SceneGuildWarMap.Current?.EndWar();
        Dictionary<int, Action> known = new() { [Tov_NetErrorCode.PVP_SEASON_END] = end, [Tov_NetErrorCode.EXIST_NOT_USER] = end };
        foreach ((int code, string key) in toasts)
        {
            known[code] = () => Popups.Refuse(Tov_Language.STR(key));
        }

        return known;
    }

    private static void ResultGuildUserInfo(Tov_GuildWarUser enemy, Tov_NetGuildWarUserInfo.ResultInfo answer, AttackOrder? attack)
    {
        enemy.SetEnemySquad(answer.enemy!);
        OpenUserInfoPopup(enemy, attack);
    }

    private static void ResultGuildPlayerInfo(Tov_GuildWarUser ally, Tov_NetGuildWarPlayerInfo.ResultInfo answer)
    {
        ally.SetAllySquad(answer);
        OpenUserInfoPopup(ally);
    }

    private static void OpenUserInfoPopup(Tov_GuildWarUser member, AttackOrder? attack = null) =>
        Popups.Open<Tov_Popup_GuildWarUserInfo>(popup => (popup.userInfo, popup.attack) = (member, attack));
}
