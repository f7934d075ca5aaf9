namespace Hollin.TovRPG.Server;

/// <summary>The best of a tier.</summary>
[Endpoint("user/pvp/ranking")]
[Endpoint("user/limit/battle/ranking/list")]
internal sealed class ArenaRanking : Handler<Tov_NetPvpRankingList.userData, Tov_NetPvpRankingList.ResultInfo>
{
    private const int Shown = 50;

    protected override Tov_NetPvpRankingList.ResultInfo Answer(Tov_NetPvpRankingList.userData body, Call call)
    {
        var mode = new ArenaMode(call);
        return new() { rank_list = [.. mode.Ranking().Select((row, place) => mode.Row(row, place + 1)).Where(row => row.tier_tid == body.tier).Take(Shown)] };
    }
}

/// <summary>The player among those who are about as good.</summary>
[Endpoint("user/pvp/my_ranking")]
[Endpoint("user/limit/battle/my/ranking/list")]
internal sealed class ArenaMyRanking : Handler<NoData, Tov_NetPvpMyRankingList.ResultInfo>
{
    private const int Around = 10;

    protected override Tov_NetPvpMyRankingList.ResultInfo Answer(NoData body, Call call)
    {
        var mode = new ArenaMode(call);
        int first = Math.Max(0, mode.Rank() - 1 - Around);
        return new() { rank_list = [.. mode.Ranking().Select((row, place) => mode.Row(row, place + 1)).Skip(first).Take((2 * Around) + 1)] };
    }
}

[Endpoint("user/pvp/ranking/search")]
internal class ArenaProfile : Handler<Tov_NetPvpInfoSearch.userData, Tov_NetPvpInfoSearch.ResultInfo>
{
    protected override Tov_NetPvpInfoSearch.ResultInfo Answer(Tov_NetPvpInfoSearch.userData body, Call call) => Profile(body.target, SquadBook.Arena, call);

    protected static Tov_NetPvpInfoSearch.ResultInfo Profile(int player, int squad, Call call)
    {
        SquadProfile profile = SquadProfile.Of(player, squad, call) ?? throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER, $"there is no player {player}");
        return new()
        {
            target_info = new()
            {
                user_key = profile.Key,
                name = profile.Name,
                guild = GuildHall.Of(call).NameOf(profile.Key),
                score = Town.Of(call).Find(profile.Key)?.Score(call) ?? 0,
                general_list = profile.Rows(call),
                equip_list = profile.Pieces,
            },
        };
    }
}

/// <summary>Comes under the key of the player who is looked up, and shows no more than everybody may see.</summary>
[Endpoint("user/limit/battle/search")]
internal sealed class LimitProfile : ArenaProfile
{
    protected override bool NeedsAccount => false;

    protected override Tov_NetPvpInfoSearch.ResultInfo Answer(Tov_NetPvpInfoSearch.userData body, Call call) => Profile(call.UserKey, SquadBook.LimitBattle, call);
}

[Endpoint("user/pvp/point")]
[Endpoint("user/limit/battle/record/list")]
internal sealed class ArenaRecords : Handler<NoData, Tov_NetPvpRecordList.ResultInfo>
{
    protected override Tov_NetPvpRecordList.ResultInfo Answer(NoData body, Call call) => new() { battle_log = [.. new ArenaMode(call).Standing.log] };
}

/// <summary>The five best of a season that is over.</summary>
[Endpoint("user/pvp/eleven")]
[Endpoint("user/limit/battle/season/history/eleven")]
internal sealed class ArenaHistory : Handler<Tov_NetPvpSeasonRanking.userData, Tov_NetPvpSeasonRanking.ResultInfo>
{
    private const int Shown = 5;

    protected override Tov_NetPvpSeasonRanking.ResultInfo Answer(Tov_NetPvpSeasonRanking.userData body, Call call)
    {
        if (body.season_idx < 1 || body.season_idx >= ArenaSeason.Number(call.Today))
        {
            throw Refusal.NotPossible($"season {body.season_idx} is not over");
        }

        // Nobody kept the lists. Who is old enough was there, and luck changes with the season.
        DateTime end = ArenaSeason.Begin(body.season_idx + 1);
        return new()
        {
            season_idx = body.season_idx,
            start_dt = Wire.WriteTime(ArenaSeason.Begin(body.season_idx)),
            end_dt = Wire.WriteTime(end),
            eleven = [.. Town.Of(call).residents.OrderByDescending(resident => resident.born < end)
                .ThenByDescending(resident => resident.Score(call) * resident.Variation(1000 + body.season_idx))
                .Take(Shown).Select((resident, place) =>
                    new Tov_NetPvpSeasonRanking.RankerData { user_key = resident.key, nickname = resident.name, score = resident.Score(call), rank = place + 1 })],
        };
    }
}
