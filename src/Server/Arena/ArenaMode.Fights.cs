namespace Hollin.TovRPG.Server;

// What fights bring: the player's own, those that were abandoned, and the attacks of others.
internal sealed partial class ArenaMode
{
    private const int PointsPerStar = 2;
    private const int FameForWin = 5, FameForLoss = 2;

    /// <summary>A defence changes the score by less than an attack: the change is divided by this.</summary>
    private const int DefenceDivisor = 4;

    /// <summary>The higher this is, the more surely the stronger squad wins a defence.</summary>
    private const float Decisiveness = 8;

    /// <summary>The time between two attacks by others, and the longest absence for which there are any.</summary>
    private static readonly TimeSpan AttackInterval = TimeSpan.FromHours(8), LongestAbsence = TimeSpan.FromDays(2);

    /// <summary>Ends the fight that has begun. It counts for the day's reward and for missions.</summary>
    /// <param name="stars">The stars that the player has won, or 0 for a defeat.</param>
    /// <returns>The change of the score, and the fame that the fight has earned.</returns>
    public (int Change, int Fame) EndFight(int stars)
    {
        RankedPlayer rival = Standing.fighting!;
        Standing.fighting = null;
        Standing.opponent = 0;
        Standing.lastStrength = Strength;
        bool isWon = stars > 0;
        Standing.LearnFrom(Form, isWon);
        int change = Standing.Gain(Stake(rival, isWon) + (PointsPerStar * stars), Sheet, call);
        Note(Me, rival, stars, change, -change / DefenceDivisor, call.Now);
        int fame = isWon ? FameForWin : FameForLoss;
        call.Get<ArenaBook>().points += fame;
        Standing.fights.Add(1, call);
        call.Count(MissionEvent.ArenaFought);
        return (change, fame);
    }

    /// <summary>Pays the reward of a day's fights: that of the last day on which there were any.</summary>
    public void PayDay()
    {
        Standing.rewards = new() { day = Standing.fights.day, count = 1 };
        call.Get<ArenaBook>().points += Tov_PvpManager.RewardFame;
        call.Get<Mailbox>().Send("letter_arena", Tov_Property.Gem, Tov_PvpManager.RewardGems, call);
    }

    /// <summary>Pays the reward of an earlier day's fights, if the player has earned it and not collected it.</summary>
    private void PayPastDay()
    {
        Daily fights = Standing.fights;
        bool isPaid = Standing.rewards is { count: > 0 } && Standing.rewards.day == fights.day;
        if (fights.day < call.Today && fights.count >= Tov_PvpManager.FightsForReward && !isPaid)
        {
            PayDay();
        }
    }

    /// <summary>
    /// Ends a fight whose report never came. If the login that began it asks again within a day, the answer to the start was lost. The client then knows of no
    /// fight, and the player gets the price back. In any other case the fight counts as lost, since the end of the program may have broken it off.
    /// </summary>
    public void EndAbandonedFight()
    {
        if (Standing.fighting is not { } rival)
        {
            return;
        }

        Battle battle = call.Get<Battle>();
        bool isClientUnaware = battle.IsClientUnaware(Start, rival.Key, call);
        battle.Leave(Start, call);
        if (!isClientUnaware)
        {
            EndFight(stars: 0);
            return;
        }

        // The opponent still waits, or another one for whom the player has searched since.
        Standing.fighting = null;
        if (battle.gems > 0)
        {
            call.Get<Bag>().Add(Tov_Property.Gem, battle.gems);
        }
        else
        {
            Tickets.Add(1, call);
        }
    }

    /// <summary>Lets residents attack the stored squad for the time since the player last looked. Power and luck decide, without a fight.</summary>
    public void Defend()
    {
        if (Standing.defendedUntil < call.Now - LongestAbsence)
        {
            Standing.defendedUntil = call.Now - LongestAbsence;
        }

        while (Standing.takesPart && Standing.defendedUntil + AttackInterval <= call.Now)
        {
            Standing.defendedUntil += AttackInterval;

            // Only somebody who was online then can have attacked.
            RankedPlayer attacker = FindOpponent(onlineAt: Standing.defendedUntil);
            float odds = MathF.Pow(StrengthOf(attacker) / Math.Max(1, ProvenStrength), Decisiveness);
            bool holds = call.Random.NextSingle() < 1 / (1 + odds);
            int change = Standing.Gain(Stake(attacker, won: holds) / DefenceDivisor, Sheet, call);
            int attackersStars = holds ? 0 : Duel.Stars(heroesLost: call.Random.Next(SquadRules.Size));
            Note(attacker, Me, attackersStars, -change, change, Standing.defendedUntil);
        }
    }

    /// <summary>What a fight against a rival changes on the player's score, without the points for stars.</summary>
    private int Stake(RankedPlayer rival, bool won) => ArenaStake.Of(Terms, Standing.score, rival.Score, won);

    /// <summary>Writes a fight into the player's log, and changes the score of the resident who took part.</summary>
    private void Note(RankedPlayer attacker, RankedPlayer defender, int stars, int attackersChange, int defendersChange, DateTime time)
    {
        Standing.Note(new()
        {
            atk_user_key = attacker.Key,
            def_user_key = defender.Key,
            atk_nick_name = attacker.Name,
            def_nick_name = defender.Name,
            atk_tier = TierOf(attacker),
            def_tier = TierOf(defender),
            atk_point = attackersChange,
            def_point = defendersChange,
            result = stars,
            reg_date = Wire.WriteTime(time),
        });

        // The town knows nothing of the player, who is the other of the two.
        Town town = Town.UpToDate(call);
        town.Find(attacker.Key)?.AddDuelPoints(attackersChange, time);
        town.Find(defender.Key)?.AddDuelPoints(defendersChange, time);
    }
}
