namespace Hollin.TovRPG.Server;

/// <summary>Shows an enemy and the squad that defends the ship, with those who have fallen.</summary>
[Endpoint("user/guild_war/enemy/info")]
internal sealed class WarEnemyInfo : Handler<Tov_NetGuildWarUserInfo.userData, Tov_NetGuildWarUserInfo.ResultInfo>
{
    protected override Tov_NetGuildWarUserInfo.ResultInfo Answer(Tov_NetGuildWarUserInfo.userData body, Call call)
    {
        (War war, _) = call.MyWar();
        if (war.theirs.Find(body.target_user_key) is not { } ship || ship.Defender(call) is not { } defender)
        {
            throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER, $"{body.target_user_key} is no enemy");
        }

        if (ship.IsSunk)
        {
            throw new Refusal(WarRequests.Sunk, $"{ship.key} is sunk");
        }

        // 1 for a slot whose hero has fallen in an earlier battle.
        int Fallen(int slot) => ship.fallen.Contains(slot) ? 1 : 0;
        Tov_GuildWarUser.WarState state = WarField.StateOf(ship, war, asEnemy: true, call);
        return new()
        {
            enemy = new()
            {
                user_key = defender.Key,
                name = defender.Name,

                // Clients would show the portrait even under a false flag, so it is then that of somebody who has chosen none. Residents find no such flags.
                profile = state == Tov_GuildWarUser.WarState.unknown ? 0 : defender.Picture,
                state = (int)state,
                is_dead_slot_1 = Fallen(1),
                is_dead_slot_2 = Fallen(2),
                is_dead_slot_3 = Fallen(3),
                is_dead_slot_4 = Fallen(4),
                is_dead_slot_5 = Fallen(5),
                general_list = defender.Rows(call),
                equip_list = defender.Pieces,
                fire_point = defender.LanternLevels[0],
                light_point = defender.LanternLevels[1],
                water_point = defender.LanternLevels[2],
                dark_point = defender.LanternLevels[3],
            },
        };
    }
}

/// <summary>Attacks a neighbouring ship. Both stay where they are until the battle is reported.</summary>
[Endpoint(WarAttack.Start)]
internal sealed class WarAttack : Handler<Tov_NetGuildWarBattleStart.userData, NoData>
{
    public const string Start = "user/guild_war/attack/start";

    protected override NoData Answer(Tov_NetGuildWarBattleStart.userData body, Call call)
    {
        (War war, Ship mine) = call.MyWar();
        Ship enemy = war.theirs.Find(body.target_user_key) ?? throw Refusal.NotPossible($"{body.target_user_key} is no enemy");
        if (enemy.IsSunk)
        {
            throw new Refusal(WarRequests.Sunk, $"{enemy.key} is sunk");
        }

        // If the answer to a start was lost, the client sends the start again. The player is then attacking this enemy already.
        bool isAgain = mine.target == enemy.key;
        bool isBeside = enemy.CellAt(call.Now).DistanceTo(mine.cell) <= 1;
        bool canAttack = isBeside && mine.state == Tov_GuildWarUser.WarState.stand && !war.IsFighting(enemy);
        if (!isAgain && !canAttack)
        {
            throw Refusal.NotPossible($"{enemy.key} can't be attacked from here now");
        }

        Battle.Begin(Start, enemy.key, SquadNumber.GuildWar, call);
        if (enemy.route.Count > 0)
        {
            enemy.Stop(call.Now);
        }

        mine.Begin(Tov_GuildWarUser.WarState.battle, call.Now, WarOffice.LongestBattle);
        mine.target = enemy.key;

        // The player may have changed the squad since the ship set sail.
        mine.power = WarMatching.PowerOf(mine.key, call);
        return new();
    }
}

/// <summary>
/// Takes the report of an attack: it counts the fallen heroes and sinks the loser's ship. It also counts if the war has ended during the battle.
/// </summary>
[Endpoint("user/guild_war/attack/end")]
internal sealed class WarAttackEnd() : BattleReport<Tov_NetGuildWarBattleEnd.userData, Tov_NetGuildWarBattleEnd.ResultInfo>(WarAttack.Start)
{
    protected override Tov_NetGuildWarBattleEnd.ResultInfo Take(Tov_NetGuildWarBattleEnd.userData body, Battle battle, Call call)
    {
        (War war, Ship mine) = WarOffice.UpToDate(call).OpenBattle(call)
            ?? throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "the battle was given up as lost");
        Ship enemy = war.theirs.Find(mine.target)!;
        bool won = body.star > 0;
        if (won)
        {
            // The answer to the start of this battle had no time in it, so the client's proof of its victory has none either.
            battle.CheckVictory(body.code, call, knowsTime: false);
        }

        (int points, int bonus) = war.Decide(mine, enemy, Felled(enemy, won, body.die_slot_list), won, call.Now);

        // Residents don't attack the player's ship for a while.
        mine.SpareUntil(call.Now + WarCall.SafeTime);
        return new()
        {
            state = (int)mine.state,
            total = war.ours.score,
            add_point = points,
            win_point = bonus,
            hit_cnt = mine.streak,
            event_apply = WarCards.Of(war, mine).Length,
        };
    }

    /// <summary>The defender's slots whose heroes fell in this battle.</summary>
    /// <param name="reported">Those that the attacker's client names after a defeat. After a victory all have fallen.</param>
    private static int[] Felled(Ship defender, bool won, int[] reported)
    {
        int[] standing = [.. Enumerable.Range(1, SquadRules.Size).Except(defender.fallen)];
        if (won)
        {
            return standing;
        }

        // If both squads fell together, the attacker has lost, and so one hero of the defender must be left.
        int most = standing.Length - 1;
        return [.. reported.Intersect(standing).Take(most)];
    }
}
