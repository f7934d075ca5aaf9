namespace Hollin.TovRPG.Server;

// Each handler serves the regular arena by its first endpoint and the limit battle by its second. ArenaMode finds out which was asked.

/// <summary>Tells the best players of a tier.</summary>
[Endpoint("user/pvp/ranking")]
[Endpoint("user/limit/battle/ranking/list")]
internal sealed class ArenaRanking : Handler<Tov_NetPvpRankingList.userData, Tov_NetPvpRankingList.ResultInfo>
{
    private const int Shown = 50;

    protected override Tov_NetPvpRankingList.ResultInfo Answer(Tov_NetPvpRankingList.userData body, Call call)
    {
        var mode = ArenaMode.UpToDate(call);
        return new() { rank_list = [.. mode.RankingOf(body.tier).Take(Shown).Select(mode.Row)] };
    }
}

/// <summary>Tells the part of the tier's ranking around the player.</summary>
[Endpoint("user/pvp/my_ranking")]
[Endpoint("user/limit/battle/my/ranking/list")]
internal sealed class ArenaMyRanking : Handler<NoData, Tov_NetPvpMyRankingList.ResultInfo>
{
    /// <summary>
    /// The greatest number of players above, and of those below. Tiers have fewer, so the whole tier comes, and its top is never out of the player's reach.
    /// </summary>
    private const int Around = 50;

    protected override Tov_NetPvpMyRankingList.ResultInfo Answer(NoData body, Call call)
    {
        var mode = ArenaMode.UpToDate(call);
        (int Place, RankedPlayer Player)[] tier = [.. mode.RankingOf(mode.Standing.tier)];
        int mine = Array.FindIndex(tier, row => row.Player.Key == call.UserKey);
        return new() { rank_list = [.. tier[Math.Max(0, mine - Around)..Math.Min(tier.Length, mine + Around + 1)].Select(mode.Row)] };
    }
}

/// <summary>Shows somebody from a ranking, with the squad.</summary>
[Endpoint("user/pvp/ranking/search")]
[Endpoint("user/limit/battle/search")]
internal sealed class ArenaProfile : Handler<Tov_NetPvpInfoSearch.userData, Tov_NetPvpInfoSearch.ResultInfo>
{
    protected override Tov_NetPvpInfoSearch.ResultInfo Answer(Tov_NetPvpInfoSearch.userData body, Call call)
    {
        var mode = ArenaMode.UpToDate(call);
        SquadProfile profile = SquadProfile.Of(body.target, mode.FightingSquad, call)
            ?? FormerChampion(body.target, call)
            ?? throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER, $"there is no player {body.target}");

        // Whoever has moved away has no place in the present ranking.
        Tov_NetPvpRankingList.UserBattleRankingData row =
            mode.Ranking().Index().Where(row => row.Item.Key == profile.Key).Select(mode.Row).FirstOrDefault() ?? new();
        return new()
        {
            target_info = new()
            {
                user_key = profile.Key,
                name = profile.Name,
                guild = GuildHall.UpToDate(call).NameOf(profile.Key),
                score = row.score,
                tier = row.tier_tid,
                rank = row.rank,
                star = row.star,
                general_list = profile.Rows(call),
                equip_list = profile.Pieces,
            },
        };
    }

    /// <summary>The squad of a champion who has moved away, or null for anybody else.</summary>
    private static SquadProfile? FormerChampion(int key, Call call) =>
        Town.UpToDate(call).champions.Find(gone => gone.key == key) is { } champion ? SquadProfile.Of(champion, call) : null;
}

/// <summary>Tells the player's last fights and defences.</summary>
[Endpoint("user/pvp/point")]
[Endpoint("user/limit/battle/record/list")]
internal sealed class ArenaRecords : Handler<NoData, Tov_NetPvpRecordList.ResultInfo>
{
    protected override Tov_NetPvpRecordList.ResultInfo Answer(NoData body, Call call) => new() { battle_log = [.. ArenaMode.UpToDate(call).Standing.log] };
}

/// <summary>Tells the five best players of a season that is over.</summary>
[Endpoint("user/pvp/eleven")]
[Endpoint("user/limit/battle/season/history/eleven")]
internal sealed class ArenaHistory : Handler<Tov_NetPvpSeasonRanking.userData, Tov_NetPvpSeasonRanking.ResultInfo>
{
    protected override Tov_NetPvpSeasonRanking.ResultInfo Answer(Tov_NetPvpSeasonRanking.userData body, Call call)
    {
        if (body.season_idx < 1 || body.season_idx >= ArenaSeasons.Number(call.Today))
        {
            throw Refusal.NotPossible($"season {body.season_idx} is not over");
        }

        return new()
        {
            season_idx = body.season_idx,
            start_dt = Wire.WriteTime(ArenaSeasons.FirstDay(body.season_idx)),
            end_dt = Wire.WriteTime(ArenaSeasons.LastDay(body.season_idx)),

            // Clients call them the eleven, and show the five best.
            eleven = [.. ArenaMode.UpToDate(call).FinalRanking(body.season_idx).Take(ArenaSeasons.ChampionsOfSeason).Select(static (rival, place) =>
                new Tov_NetPvpSeasonRanking.RankerData { user_key = rival.Key, nickname = rival.Name, score = rival.Score, rank = place + 1 })],
        };
    }
}
