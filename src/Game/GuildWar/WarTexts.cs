using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

/// <summary>How the screens of the war write members, their chances in a fight, and the log.</summary>
public static class WarTexts
{
    /// <summary>Stands in place of the name and the power of an enemy whom the card "False flag" hides.</summary>
    public const string Hidden = "????";

    private const string LevelColour = Ink.OnDark;

    private static int OwnPower => Tov_UserInfo.Instance.guildWarManager.myInfo?.battlePoint ?? 0;

    /// <summary>The word for what moves cost.</summary>
    public static string Fuel => Tov_Language.STR($"Property_{(int)Tov_Property.DragonGem}");

    /// <summary>A member's name and level, in colours for a dark background. The war's records count levels from 0.</summary>
    public static string NameAndLevel(Tov_GuildWarUser member) => member.IsHidden
        ? $"{Hidden} <color={LevelColour}>Lv.??</color>"
        : GuildLook.NameAndLevel(member.name, member.level + 1, LevelColour);

    public static string Power(Tov_GuildWarUser member) => member.IsHidden ? Hidden : Format.Number(member.battlePoint);

    /// <inheritdoc cref="SquadStrength.Odds"/>
    public static string Odds(Tov_GuildWarUser enemy) => SquadStrength.Odds(Threat(enemy));

    /// <summary>The points that a victory over an enemy brings. Heroes who have fallen before don't count again.</summary>
    public static string Prize(Tov_GuildWarUser enemy) => Format.Number(WarPoints.Of(SquadRules.Size - enemy.dieSlotCount, isSunk: true));

    /// <summary>
    /// What an attacker should know of an enemy's ship: how the fight may end and what it brings, that the ship has come back stronger, and what the
    /// main element and the leader of those who stand mean for the fight.
    /// </summary>
    public static string News(Tov_GuildWarUser enemy)
    {
        int[] standing = Standing(enemy);
        string weakness = SquadElements.Weakness(standing);
        string lead = standing is [var leader, ..] ? Tov_Language.STR("value_leader_skill_theirs", HeroSkillBlock.LeaderText(leader)) : "";
        string defeats = enemy.dieCount > 0 ? Tov_Language.STR("value_Guild_war_enemy_defeats", Format.Number(enemy.dieCount)) : "";
        string odds = SquadStrength.OddsAndReason(OwnPower, enemy.battlePoint, Threat(enemy));
        string chances = Tov_Language.STR("value_Guild_war_chances", odds, Prize(enemy));
        return string.Join('\n', new[] { chances, weakness, lead, defeats }.Where(static line => line.Length > 0));
    }

    /// <summary>
    /// The stars of <see cref="SquadRules.Threat"/> for an enemy. Whoever has just beaten the player without losing a hero has one more, since the same fight
    /// would come again.
    /// </summary>
    public static int Threat(Tov_GuildWarUser enemy)
    {
        int[] squad = [.. PlayerSquad.War.Heroes.Select(static hero => hero?.heroId ?? 0)];
        int threat = SquadRules.Threat(OwnPower * SquadRules.DuelFactor(squad), enemy.battlePoint * SquadRules.DuelFactor(Standing(enemy)));
        return HasWithstood(enemy) ? Math.Min(3, threat + 1) : threat;
    }

    /// <summary>Whether the last attack on an enemy was the player's, and failed without a point for any of its heroes.</summary>
    private static bool HasWithstood(Tov_GuildWarUser enemy)
    {
        Tov_GuildWarManager war = Tov_UserInfo.Instance.guildWarManager;
        Tov_GuildWarLog? last = war.logList.Find(entry => entry.targetName == enemy.name && IsOurs(entry));
        return last is { actionType: Tov_GuildWarLog.ActionType.battle_lose, param: 0 } && last.userKey == war.myInfo?.userKey;
    }

    /// <summary>The ids of the heroes on a ship who haven't fallen.</summary>
    private static int[] Standing(Tov_GuildWarUser member) =>
        [.. member.heroData.Where(static hero => hero is { health: > 0 }).Select(static hero => hero!.heroId)];

    /// <summary>Says what a ship is doing, or nothing for one that only lies there.</summary>
    public static string Action(Tov_GuildWarUser member)
    {
        bool isMine = member.userKey == Tov_UserInfo.Instance.userKey;
        TimeSpan left = member.actionEndTime - Stage.Current.Clock.Now;
        return member.state switch
        {
            // A ship that lies there says how often it was sunk, since residents come back stronger each time. The player does not.
            MemberState.stand when member.dieCount > 0 && !isMine => Tov_Language.STR("value_Guild_war_enemy_revive", Format.Number(member.dieCount)),

            // The map shows the player's own ship on its new cell at once, so the time of the move is called a rest.
            MemberState.move when left > TimeSpan.Zero =>
                Tov_Language.STR(isMine ? "value_Guild_war_my_rest" : "value_Guild_war_user_move", Format.TimeLeft(left, exact: true)),
            MemberState.battle => Tov_Language.STR("value_Guild_war_user_attack"),
            MemberState.dead when left > TimeSpan.Zero && isMine => Tov_Language.STR("value_Guild_war_user_dead", Format.TimeLeft(left, exact: true)),
            _ => "",
        };
    }

    /// <summary>Whether an entry of the log tells what a member of the player's guild did.</summary>
    public static bool IsOurs(Tov_GuildWarLog entry) =>
        Array.Exists(Tov_UserInfo.Instance.guildWarManager.ourGuild.members, member => member.userKey == entry.userKey);

    /// <summary>The text of an entry of the log, or null for a kind that this version doesn't know.</summary>
    /// <param name="entry">What has happened.</param>
    /// <param name="friends">The colour of the names in the player's guild.</param>
    /// <param name="foes">The colour of the names in the enemy's guild.</param>
    /// <param name="own">The colour of the player's own name, or null for that of the friends.</param>
    public static string? Line(Tov_GuildWarLog entry, string friends, string foes, string? own = null)
    {
        bool isOurs = IsOurs(entry);
        Tov_GuildWarUser? me = Tov_UserInfo.Instance.guildWarManager.myInfo;
        (string actorsColour, string targetsColour) = isOurs ? (friends, foes) : (foes, friends);
        string actor = Name(entry.userName, isOwn: entry.userKey == me?.userKey, actorsColour);

        // The log has no key for the target, so a friend with the player's name gets the player's colour too.
        string target = Name(entry.targetName, isOwn: !isOurs && entry.targetName == me?.name, targetsColour);
        return entry.actionType switch
        {
            Tov_GuildWarLog.ActionType.battle_win => Tov_Language.STR("value_Guild_war_log_1", actor, target) + Points(),
            Tov_GuildWarLog.ActionType.battle_lose => Tov_Language.STR("value_Guild_war_log_2", actor, target) + Points(),
            Tov_GuildWarLog.ActionType.get_event_all => Tov_Language.STR("value_Guild_war_log_3", actor, CardName()),
            Tov_GuildWarLog.ActionType.get_event_private => Tov_Language.STR("value_Guild_war_log_4", actor, CardName()),
            Tov_GuildWarLog.ActionType.revive => Tov_Language.STR("value_Guild_war_log_5", actor),
            Tov_GuildWarLog.ActionType.event_revive => Tov_Language.STR("value_Guild_war_log_6", actor),
            _ => null,
        };

        string Name(string name, bool isOwn, string colour) => $"<color={(isOwn ? own ?? colour : colour)}>{Text.Escape(name)}</color>";

        // The points of a battle, which the attacker's guild gets. Beaten heroes score in a lost battle too, which would look like a mistake without a word.
        string Points()
        {
            string usual = isOurs ? "value_Guild_war_log_ours" : "value_Guild_war_log_theirs";
            bool isLost = entry.actionType == Tov_GuildWarLog.ActionType.battle_lose;
            string words = Tov_Language.STR(isLost ? "value_Guild_war_log_heroes" : usual, Format.Gain(entry.param));
            return entry.param > 0 ? $" <color={actorsColour}>{words}</color>" : "";
        }

        string CardName() => Tov_Language.STR_Data(Tov_Data.Instance.GetGuildWarEventData(entry.param)?.name ?? "");
    }
}
