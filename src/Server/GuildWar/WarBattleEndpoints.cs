namespace Hollin.TovRPG.Server;

/// <summary>An enemy and the squad that defends him, with those who have fallen.</summary>
[Endpoint("user/guild_war/enemy/info")]
internal sealed class WarEnemyInfo : Handler<Tov_NetGuildWarUserInfo.userData, Tov_NetGuildWarUserInfo.ResultInfo>
{
    public const int Sunk = -556;

    protected override Tov_NetGuildWarUserInfo.ResultInfo Answer(Tov_NetGuildWarUserInfo.userData body, Call call)
    {
        (_, War war) = call.MyWar();
        if (war.theirs.Find(ship => ship.key == body.target_user_key) is not { } ship || SquadProfile.Of(ship.key, SquadBook.GuildWar, call) is not { } profile)
        {
            throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER, $"{body.target_user_key} is no enemy");
        }

        if (ship.IsSunk(call))
        {
            throw new Refusal(Sunk, $"{ship.key} is sunk");
        }

        int Fallen(int slot) => ship.fallen.Contains(slot) ? 1 : 0;
        return new()
        {
            enemy = new()
            {
                user_key = profile.Key,
                name = profile.Name,
                profile = profile.Profile,
                state = (int)ship.State(call),
                is_dead_slot_1 = Fallen(1),
                is_dead_slot_2 = Fallen(2),
                is_dead_slot_3 = Fallen(3),
                is_dead_slot_4 = Fallen(4),
                is_dead_slot_5 = Fallen(5),
                general_list = profile.Rows(call),
                equip_list = profile.Pieces,
                fire_point = profile.Lanterns[0],
                light_point = profile.Lanterns[1],
                water_point = profile.Lanterns[2],
                dark_point = profile.Lanterns[3],
            },
        };
    }
}

[Endpoint(WarAttack.Start)]
internal sealed class WarAttack : Handler<Tov_NetGuildWarBattleStart.userData, NoData>
{
    public const string Start = "user/guild_war/attack/start";

    protected override NoData Answer(Tov_NetGuildWarBattleStart.userData body, Call call)
    {
        (_, War war) = call.MyWar();
        if (war.RequireNear(body.target_user_key, call).IsSunk(call) || war.Mine(call).IsSunk(call))
        {
            throw new Refusal(WarEnemyInfo.Sunk, "a sunk ship doesn't fight");
        }

        Battle.Begin(Start, body.target_user_key, SquadBook.GuildWar, call);
        return new();
    }
}

/// <summary>Counts who has fallen. Whoever loses everybody is sunk for a while: the enemy, or the player when he has lost.</summary>
[Endpoint("user/guild_war/attack/end")]
internal sealed class WarAttackEnd() : BattleReport<Tov_NetGuildWarBattleEnd.userData, Tov_NetGuildWarBattleEnd.ResultInfo>(WarAttack.Start)
{
    private const int ForHero = 10;
    private const int ForShip = 20;
    private const int ForStreak = 5;
    private const int LongestStreak = 5;
    private const int MostStars = 3;

    protected override bool IsAbout(Battle battle, Tov_NetGuildWarBattleEnd.userData body) => true;

    protected override Tov_NetGuildWarBattleEnd.ResultInfo Take(Tov_NetGuildWarBattleEnd.userData body, Battle battle, Call call)
    {
        (_, War war) = call.MyWar();
        Ship mine = war.Mine(call);
        Ship other = war.theirs.Find(ship => ship.key == battle.place) ?? throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "the enemy is gone");
        SquadProfile? profile = SquadProfile.Of(other.key, SquadBook.GuildWar, call);
        int heroes = profile?.Heroes.Length ?? 0;
        int[] felled = battle.IsTooSoon(call) ? [] : [.. body.die_slot_list.Where(slot => slot >= 1 && slot <= heroes && !other.fallen.Contains(slot)).Distinct()];
        if (body.star is < 0 or > MostStars)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"there are no {body.star} stars");
        }

        other.fallen.AddRange(felled);
        int points = felled.Length * ForHero;
        int bonus = 0;
        if (body.star > 0)
        {
            if (other.fallen.Count < heroes)
            {
                throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"{other.key} still has heroes");
            }

            other.Sink(1, call);
            mine.kills++;
            mine.streak = Math.Min(mine.streak + 1, LongestStreak);
            bonus = ForStreak * (mine.streak - 1);
            points += ForShip;
            war.Note(Tov_GuildWarLog.ActionType.battle_win, profile?.Name ?? "", points + bonus, call);
        }
        else
        {
            Captain captain = Captain.Of(war.season, call);
            mine.Sink(captain.hasGlue ? 0.5f : 1, call);
            captain.hasGlue = false;
            other.kills++;
            war.Note(Tov_GuildWarLog.ActionType.battle_lose, profile?.Name ?? "", points, call);
        }

        mine.score += points + bonus;
        return new()
        {
            state = (int)mine.State(call),
            total = mine.score,
            add_point = points,
            win_point = bonus,
            hit_cnt = mine.streak,
        };
    }
}
