using MatchRow = Hollin.TovRPG.Tov_NetGuildBattleInfo.GuildMatchData;

namespace Hollin.TovRPG.Server;

/// <summary>
/// Two guilds of similar strength that face each other for a raid season. Each point that one scores in the raid is a blow to the other's shield, and
/// then to its health. The guild that has struck harder by Sunday night wins.
/// </summary>
internal sealed class ContestMatch
{
    /// <summary>The health is this many times as much as the shield.</summary>
    private const int HealthForShield = 4;

    private const int NoWinnerYet = -1;

    private static readonly (int Gold, int Gems) WinnersReward = (5000, 20), LosersReward = (2000, 5);

    /// <summary>Keys of the two guilds, that of the stronger one first.</summary>
    public int first, second;

    /// <summary>The match's field, counted from 1.</summary>
    public int field;

    /// <summary>The health of each side at the start, in whole points.</summary>
    public int health;

    /// <summary>What each member has scored, the best first. Whoever has changed places for a war has scored for the own guild, and stands there.</summary>
    public static Tov_NetGuildBattleInfo.BattleMember[] Scores(Guild guild, Call call) =>
    [
        .. from member in guild.members
           orderby member.raidScore descending
           let raider = Volunteers.RaiderFor(member.key, call)
           select new Tov_NetGuildBattleInfo.BattleMember
           {
               user_key = raider,
               nickname = PublicProfile.Of(raider, call)?.Name ?? "",
               hit_point = member.raidScore / Tov_RaidManager.ScorePerPoint,
           },
    ];

    public bool Has(Guild guild) => guild.key == first || guild.key == second;

    /// <summary>What a guild has scored in the season's raids, in whole points.</summary>
    private static int PointsOf(Guild guild) => guild.Score() / Tov_RaidManager.ScorePerPoint;

    /// <summary>The match as it stands, with the viewer's guild as side a. Null once one of the two has disbanded.</summary>
    public MatchRow? Row(Guild viewer, GuildHall hall, Call call)
    {
        if (hall.Find(first) is not { } a || hall.Find(second) is not { } b)
        {
            return null;
        }

        (a, b) = viewer == b ? (b, a) : (a, b);
        int shield = health / HealthForShield;
        int ShieldAfter(Guild foe) => Math.Max(0, shield - PointsOf(foe));
        int HealthAfter(Guild foe) => Math.Clamp(health + shield - PointsOf(foe), 0, health);
        return new MatchRow
        {
            match_group_no = field,
            winner_guild_key = NoWinnerYet,
            guild_key_a = a.key,
            guild_name_a = a.name,
            guild_lv_a = a.Level(call),
            guild_flag_num_a = a.flag,
            guild_mark_num_a = a.mark,
            guild_max_hp_a = health,
            guild_now_hp_a = HealthAfter(b),
            guild_max_shield_a = shield,
            guild_now_shield_a = ShieldAfter(b),
            guild_key_b = b.key,
            guild_name_b = b.name,
            guild_lv_b = b.Level(call),
            guild_flag_num_b = b.flag,
            guild_mark_num_b = b.mark,
            guild_max_hp_b = health,
            guild_now_hp_b = HealthAfter(a),
            guild_max_shield_b = shield,
            guild_now_shield_b = ShieldAfter(a),
        };
    }

    /// <summary>Mails the rewards to the real players of both sides, and keeps the result until they have seen it.</summary>
    public void Decide(GuildHall hall, Call call)
    {
        if (hall.Find(first) is not { } a || hall.Find(second) is not { } b)
        {
            return;
        }

        // If both have scored the same, the guild wins that was weaker at the start.
        Guild winner = a.Score() > b.Score() ? a : b;
        PayAndTellMembers(a, b, winner, hall, call);
        PayAndTellMembers(b, a, winner, hall, call);
    }

    private void PayAndTellMembers(Guild guild, Guild foe, Guild winner, GuildHall hall, Call call)
    {
        (int gold, int gems) = guild == winner ? WinnersReward : LosersReward;
        Tov_NetGuildBattleInfo.BattleMember ownBest = Scores(guild, call)[0];
        Tov_NetGuildBattleInfo.BattleMember foesBest = Scores(foe, call)[0];
        foreach (GuildMember member in guild.members.Where(static member => !member.IsResident()))
        {
            MatchRow row = Row(guild, hall, call)!;
            row.win_type = MatchRow.Decided;
            row.winner_guild_key = winner.key;
            call.Of<Mailbox>(member.key).Send("letter_contest", Tov_Property.GoldCoin, gold, call);
            call.Of<Mailbox>(member.key).Send("letter_contest", Tov_Property.Gem, gems, call);
            call.Of<Membership>(member.key).contestResult = new()
            {
                my_guild_match = row,
                reward_gold = gold,
                reward_cash = gems,
                mvp_name_a = ownBest.nickname,
                mvp_point_a = ownBest.hit_point,
                mvp_name_b = foesBest.nickname,
                mvp_point_b = foesBest.hit_point,
            };
        }
    }
}
