using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The best five of each past season.</summary>
public class Tov_PvpRankRecordPage : Tov_PvpPage
{
    /// <summary>Hidden in the first season, which has no past.</summary>
    public Node infoObject;

    public Tov_PvpRankHistoryItem[] historyItems = [];
    public Text seasonName, seasonPeriod;
    public Button btnPrev, btnNext;

    /// <summary>The seasons that the server has told, by their numbers.</summary>
    [State]
    public Dictionary<int, SeasonInfo> seasonInfo = [];

    /// <summary>The season that shows.</summary>
    [State]
    public int seasonIndex;

    /// <summary>Both kinds of arena have the same seasons.</summary>
    private static int LastSeason => Player.pvpManager.seasonNum - 1;

    public override void Open()
    {
        base.Open();
        infoObject.SetActive(false);
        SetRankHistoryData(LastSeason);
    }

    public void OnPrevSeason() => SetRankHistoryData(seasonIndex - 1);

    public void OnNextSeason() => SetRankHistoryData(seasonIndex + 1);

    public void SetRankHistoryData(int season)
    {
        if (season < 1 || season > LastSeason)
        {
            return;
        }

        if (!seasonInfo.TryGetValue(season, out SeasonInfo? info))
        {
            RequestSeasonRecordData(season);
            return;
        }

        seasonIndex = season;
        infoObject.SetActive(true);
        btnPrev.Interactable = season > 1;
        btnNext.Interactable = season < LastSeason;
        seasonName.Value = Tov_Language.STR("pvp_season_winner", Format.Number(season));
        seasonPeriod.Value = $"{ArenaText.Date(info.startTime)}~{ArenaText.Date(info.endTime)}";
        foreach ((int i, Tov_PvpRankHistoryItem item) in historyItems.Index())
        {
            item.SetRankInfo(info.rankInfo.ElementAtOrDefault(i));
        }
    }

    public virtual void RequestSeasonRecordData(int season) => AskSeason(new Tov_NetPvpSeasonRanking(), season);

    public void ResultSeasonRacord(int season, Tov_NetPvpSeasonRanking.ResultInfo answer)
    {
        RankInfo[] best = [.. answer.eleven.Select(static (row, place) => new RankInfo(place + 1, row.score, row.nickname))];
        seasonInfo[season] = new SeasonInfo(answer.season_idx, Wire.ReadTime(answer.start_dt), Wire.ReadTime(answer.end_dt), best);
        SetRankHistoryData(season);
    }

    protected void AskSeason(Tov_NetPvpSeasonRanking request, int season)
    {
        request.data = new() { season_idx = season };
        this.Ask(request, show: answer => ResultSeasonRacord(season, answer));
    }

    public sealed record SeasonInfo(int seasonId, DateTime startTime, DateTime endTime, RankInfo[] rankInfo);

    public sealed record RankInfo(int rank, int score, string nickName);
}

/// <summary>One of a past season's best.</summary>
public sealed class Tov_PvpRankHistoryItem : Component
{
    public Text rankNum, scoreNum, userName;

    /// <param name="rankInfo">Null hides the row.</param>
    public void SetRankInfo(Tov_PvpRankRecordPage.RankInfo? rankInfo)
    {
        Node.SetActive(rankInfo != null);
        if (rankInfo != null)
        {
            rankNum.Value = ArenaText.Rank(rankInfo.rank);
            scoreNum.Value = ArenaText.Score(rankInfo.score);
            userName.Value = Text.Escape(rankInfo.nickName);
        }
    }
}
