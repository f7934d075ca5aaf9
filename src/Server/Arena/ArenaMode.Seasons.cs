namespace Hollin.TovRPG.Server;

// Taking part in a season, and its end.
internal sealed partial class ArenaMode
{
    /// <summary>The kinds of trophy, as the profile numbers them.</summary>
    private const int ArenaTrophy = 0, LimitTrophy = 4;

    /// <summary>The worst place that still wins a trophy.</summary>
    private const int TrophyRanks = 3;

    /// <summary>The ranking at the end of a season. The player is in it after taking part in the season.</summary>
    public RankedPlayer[] FinalRanking(int season)
    {
        RankedPlayer[] others = call.Shared<ArenaSeasons>().ResidentsAtEndOf(season, call);
        return Standing.finalScores.TryGetValue(season, out int score) ? ArenaSeasons.InOrder(others.Append(Me with { Score = score })) : others;
    }

    /// <summary>Notes that the player fights in this season. From the first fight on, others attack the player too, and the season's end pays.</summary>
    public void TakePart()
    {
        if (!Standing.takesPart)
        {
            Standing.takesPart = true;
            Standing.defendedUntil = call.Now;
        }
    }

    /// <summary>
    /// Ends the seasons that have passed since the player was last here. Each new season halves the score. The end of a season pays only if the player has
    /// fought in it.
    /// </summary>
    private void EndPastSeasons()
    {
        int number = ArenaSeasons.Number(call.Today);
        if (number <= Standing.season)
        {
            return;
        }

        if (Standing.takesPart)
        {
            // The ranking by which the reward is paid reads this score.
            Standing.finalScores[Standing.season] = Standing.score;
            PayReward(Standing.season);
        }

        for (; Standing.season < number; Standing.season++)
        {
            int half = Standing.score / 2;
            Standing.Gain(half - Standing.score, Sheet, call);
        }

        Standing.takesPart = false;
        Standing.opponent = 0;
    }

    /// <summary>Notes how a season has ended for the player, and pays for the tier and the rank.</summary>
    private void PayReward(int season)
    {
        RankedPlayer[] ranking = FinalRanking(season);
        int rank = Array.FindIndex(ranking, row => row.Key == call.UserKey) + 1;

        // Screens show the gems, so these stand in a table that the client has too. The other goods stand in one of the server's own.
        int gems = call.Data.GetPvpTierInfo(Sheet)[Standing.tier - 1].seasonGems;
        Standing.notice = Notice(season, ranking, rank, gems);
        SendGoods(gems);
        if (rank <= TrophyRanks)
        {
            call.Get<Trophies>().list.Add(new()
            {
                trophy_type = IsLimit ? LimitTrophy : ArenaTrophy,
                season = season,
                rank = rank,
                reg_time = Wire.WriteTime(ArenaSeasons.FirstDay(season + 1)),
            });
        }
    }

    private Tov_NetPvpInfo.SeasonNotice Notice(int season, RankedPlayer[] ranking, int rank, int gems) => new()
    {
        season_no = season,
        reward_type = (int)Tov_Property.Gem,
        reward_cnt = gems,
        rank1_name = ranking[0].Name,
        rank1_score = ranking[0].Score,
        rank1_tier = TierOf(ranking[0]),
        rank2_name = ranking[1].Name,
        rank2_score = ranking[1].Score,
        rank2_tier = TierOf(ranking[1]),
        rank3_name = ranking[2].Name,
        rank3_score = ranking[2].Score,
        rank3_tier = TierOf(ranking[2]),
        tier = Standing.tier,
        rank = rank,
        score = Standing.score,
    };

    /// <summary>Pays what the player's tier brings: the fame at once, and the rest by mail.</summary>
    private void SendGoods(int gems)
    {
        TierReward.Param reward = call.Table<TierReward>().Rows().Find(row => row.id == Standing.tier) ?? new();
        call.Get<ArenaBook>().points += reward.points;
        Send(Tov_Property.Gem, gems);
        Send(Tov_Property.Upgrade_1, reward.elixir);
        if (reward.box > 0)
        {
            Send((Tov_Property)reward.box, count: 1);
        }

        void Send(Tov_Property item, int count)
        {
            if (count > 0)
            {
                call.Get<Mailbox>().Send("letter_season", item, count, call);
            }
        }
    }
}
