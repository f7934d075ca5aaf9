using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The best five of each past season.</summary>
public class Tov_PvpRankRecordPage : Tov_PvpPage
{
    /// <summary>The page's content, which is hidden in the first season, since there is no earlier one.</summary>
    public Node infoObject;

    public Tov_PvpRankHistoryItem[] historyItems = [];
    public Text seasonName, seasonPeriod;
    public Button btnPrev, btnNext;

    /// <summary>The seasons that the server has told, by their numbers.</summary>
    [State]
    public Dictionary<int, SeasonInfo> seasonInfo = [];

    /// <summary>The strongest heroes of players whose squads were fetched, by the players' keys.</summary>
    private readonly Dictionary<int, int> strongestHeroes = [];

    /// <summary>The number of the season on the page.</summary>
    [State]
    public int seasonIndex;

    /// <summary>Brings the heroes of the season on the page.</summary>
    private Routine? arriving;

    /// <summary>The number of the last season that has ended. Both arenas have the same seasons, so the regular one is asked.</summary>
    private static int LastSeason => Player.pvpManager.seasonNum - 1;

    public override void Open()
    {
        base.Open();
        infoObject.SetActive(false);
        SetRankHistoryData(LastSeason);
    }

    public void OnPrevSeason() => SetRankHistoryData(seasonIndex - 1);

    public void OnNextSeason() => SetRankHistoryData(seasonIndex + 1);

    /// <summary>Shows a season. If the server hasn't told it yet, it is asked first. Seasons that don't exist change nothing.</summary>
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
        seasonPeriod.Value = $"{Format.Date(info.startTime)}~{Format.Date(info.endTime)}";
        foreach ((int i, Tov_PvpRankHistoryItem item) in historyItems.Index())
        {
            RankInfo? champion = info.rankInfo.ElementAtOrDefault(i);
            item.SetRankInfo(champion);

            // A hero who isn't known yet is 0, which leaves the podium's step empty until BringChampions has asked for the squad.
            item.ShowHero(strongestHeroes.GetValueOrDefault(champion?.userKey ?? 0));
        }

        arriving?.Stop();
        arriving = StartRoutine(BringChampions(info.rankInfo));
    }

    public virtual void RequestSeasonRecordData(int season) => AskSeason(new Tov_NetPvpSeasonRanking(), season);

    public void ResultSeasonRacord(int season, Tov_NetPvpSeasonRanking.ResultInfo answer)
    {
        // The list has five players, in spite of its name.
        RankInfo[] best = [.. answer.eleven.Select(static (row, place) => new RankInfo(place + 1, row.score, row.nickname, row.user_key))];
        seasonInfo[season] = new SeasonInfo(answer.season_idx, Wire.ReadTime(answer.start_dt), Wire.ReadTime(answer.end_dt), best);
        SetRankHistoryData(season);
    }

    /// <summary>The request for another player's squad.</summary>
    protected virtual Tov_NetPvpInfoSearch SquadRequest() => new();

    protected void AskSeason(Tov_NetPvpSeasonRanking request, int season)
    {
        request.data = new() { season_idx = season };
        this.Ask(
            request,
            show: answer => ResultSeasonRacord(season, answer),
            failed: static _ => Popups.Toast(Tov_Language.STR("Text_ranking_failed")));
    }

    /// <summary>
    /// Brings the champions' strongest heroes on the podium. It asks for one squad at a time, so that a player who turns to another season waits for
    /// one answer at most.
    /// </summary>
    private IEnumerator<Wait> BringChampions(RankInfo[] best)
    {
        foreach ((Tov_PvpRankHistoryItem item, RankInfo champion) in historyItems.Zip(best))
        {
            if (!strongestHeroes.ContainsKey(champion.userKey))
            {
                Tov_NetPvpInfoSearch request = SquadRequest();
                request.data = new() { target = champion.userKey };

                // A champion whose account is gone has no hero.
                yield return this.Ask(
                    request,
                    show: answer => strongestHeroes[champion.userKey] = Strongest(answer),
                    known: new() { [Tov_NetErrorCode.EXIST_NOT_USER] = () => strongestHeroes[champion.userKey] = 0 },
                    busy: false,
                    quiet: true);
                item.ShowHero(strongestHeroes.GetValueOrDefault(champion.userKey));
            }
        }
    }

    /// <summary>The id of the strongest hero in a player's squad, or 0 for an empty squad.</summary>
    private static int Strongest(Tov_NetPvpInfoSearch.ResultInfo answer)
    {
        var squad = new OtherSquad(answer.target_info?.general_list ?? []);
        return squad.Heroes.MaxBy(static hero => hero?.battlePoint ?? 0)?.heroId ?? 0;
    }

    /// <summary>A past season with its first day, its last day and its best players.</summary>
    public sealed record SeasonInfo(int seasonId, DateTime startTime, DateTime endTime, RankInfo[] rankInfo);

    /// <param name="rank">The place, from 1.</param>
    /// <param name="score">The score at the season's end.</param>
    /// <param name="nickName">The player's name.</param>
    /// <param name="userKey">The player's key.</param>
    public sealed record RankInfo(int rank, int score, string nickName, int userKey);
}

/// <summary>One of the best players of a past season.</summary>
public sealed class Tov_PvpRankHistoryItem : Component
{
    public Text rankNum, scoreNum, userName;

    /// <summary>The place of the player's strongest hero.</summary>
    public Node heroPos;

    /// <param name="heroId">0 leaves the step empty.</param>
    public void ShowHero(int heroId) => HeroPortrait.Replace(heroId, heroPos, "victory");

    /// <param name="rankInfo">Null hides the step of the podium.</param>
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
