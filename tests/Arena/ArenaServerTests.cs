using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Arena;

/// <summary>The arena on the server alone.</summary>
public sealed class ArenaServerTests : IDisposable
{
    private const int Tiers = 13;

    private const int MostTickets = 10, SeasonDays = 14;

    /// <summary>What a fight adds to the player's fame.</summary>
    private const int FameForWin = 5, FameForLoss = 2;

    private readonly TestServer server = new(withContent: true);
    private int player;

    private Tov_NetPvpInfo.ResultInfo Info => server.Ask(new Tov_NetPvpInfo(), player).Answer;

    private Tov_NetPvpRecordList.UserBattleRecordData[] Record => server.Ask(new Tov_NetPvpRecordList(), player).Answer.battle_log;

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_win_pays_score_gold_and_fame_once()
    {
        // The player begins behind all residents.
        Join();
        const int Residents = 200;
        Assert.Equal((MostTickets, 1, Residents + 1), (Info.ticket, Info.tier, Info.rank));
        Tov_NetPvpMatchUser.UserEnemyData first = Match().Answer.target_info!;
        Assert.Equal(SquadRules.Size, first.general_list.DistinctBy(static hero => hero.general_key).Count());
        Assert.Equal(first.battle_point, first.general_list.Sum(static hero => hero.battle_point));

        // A report that is sent twice counts once.
        Tov_NetPvpGameEnd report = Start(stars: 3);
        Tov_NetPvpGameEnd.ResultInfo won = server.Ask(report, player).Answer;
        Assert.Equal((won.score, won.score), (server.Ask(report, player).Answer.score, Info.score));

        // A win brings 24 points, 2 more for each star, and up to 12 more, one for every 20 points that the opponent is ahead. Each level of the player brings
        // 60 gold.
        int points = 24 + (3 * 2) + Math.Min(12, first.score / 20);
        int gold = 60 * server.Touch<PlayerProgress, int>(player, static (progress, _) => progress.ShownLevel);
        Assert.Equal(
            new { point = points, add_money = gold, add_pvp_point = FameForWin, pvp_ticket = MostTickets - 1 },
            new { won.point, won.add_money, won.add_pvp_point, won.pvp_ticket });
        Assert.Equal(first.user_key, Record[0].def_user_key);
    }

    [Fact]
    public void The_fifth_fight_of_a_day_brings_a_reward_once_and_each_has_another_opponent()
    {
        Join();
        Array.ForEach([3, 0, 1, 0], stars => Fight(stars));
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetPvpTicketReward(), player).Result);
        Fight(stars: 2);
        Assert.Equal(5, Record.DistinctBy(static fight => fight.def_user_key).Count());

        // Three of the five fights were won.
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetPvpTicketReward(), player).Result);
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetPvpTicketReward(), player).Result);
        Assert.Equal((3 * FameForWin) + (2 * FameForLoss) + Tov_PvpManager.RewardFame, Info.pvp_point);
        Assert.Equal([Tov_PvpManager.RewardGems], Letters("letter_arena"));
    }

    [Fact]
    public void A_reward_for_five_fights_that_nobody_claimed_comes_once_by_letter_the_next_day()
    {
        Join();
        Array.ForEach([0, 0, 0, 0, 0], stars => Fight(stars));
        server.Now += TimeSpan.FromDays(1);
        server.Ask(new Tov_NetMailboxList(), player);
        server.Ask(new Tov_NetMailboxList(), player);
        Assert.Equal([Tov_PvpManager.RewardGems], Letters("letter_arena"));
    }

    [Fact]
    public void Opponents_are_stronger_after_wins_than_after_defeats()
    {
        Join();
        int OpponentAfter(int stars)
        {
            for (int fight = 0; fight < MostTickets; fight++)
            {
                Fight(stars);
            }

            return Match().Answer.target_info!.battle_point;
        }

        int afterWins = OpponentAfter(stars: 3);
        server.Now += TimeSpan.FromDays(1);
        Assert.InRange(OpponentAfter(stars: 0), 0, 0.9 * afterWins);
    }

    [Fact]
    public void An_opponent_waits_for_any_squad_until_they_have_fought_or_another_search_is_paid()
    {
        Join();
        int[] squad = server.Touch<SquadBook, int[]>(player, static (squads, _) => squads.Of(SquadNumber.Arena));
        int first = OpponentOf(squad).user_key;

        // For a squad of two the same opponent is a threat.
        Tov_NetPvpMatchUser.UserEnemyData same = OpponentOf(squad[..2]);
        Assert.Equal((first, 3), (same.user_key, same.star));
        int second = Match(pay: 1).Answer.target_info!.user_key;
        Assert.NotEqual(first, second);
        Assert.Equal(second, OpponentOf(squad).user_key);
        Fight(stars: 3);
        Assert.Equal(second, Record[0].def_user_key);
        Assert.DoesNotContain(OpponentOf(squad).user_key, new[] { first, second });

        Tov_NetPvpMatchUser.UserEnemyData OpponentOf(int[] heroes)
        {
            server.Touch<SquadBook>(player, (squads, call) => squads.Set(SquadNumber.Arena, heroes, call));
            return Match().Answer.target_info!;
        }
    }

    [Fact]
    public void Nobody_finds_a_weak_opponent_by_searching_with_a_weaker_squad_than_the_one_that_fights()
    {
        Join();
        int[] squad = server.Touch<SquadBook, int[]>(player, static (squads, _) => squads.Of(SquadNumber.Arena));
        Fight(stars: 3);
        int fair = Match().Answer.target_info!.battle_point;
        Fight(stars: 3);
        server.Touch<SquadBook>(player, (squads, call) => squads.Set(SquadNumber.Arena, squad[..2], call));
        Assert.InRange(Match().Answer.target_info!.battle_point, 0.8 * fair, 1.2 * fair);
    }

    [Fact]
    public void Whoever_first_comes_after_a_week_meets_weaker_opponents_since_these_have_upgrades()
    {
        Join();
        float strength = server.Touch(player, static call => ArenaMode.UpToDate(call).Strength);
        Assert.InRange(Match().Answer.target_info!.battle_point * ArenaMode.UsualDuelFactor, 0.8 * strength, 0.97 * strength);
    }

    [Fact]
    public void Searches_get_dearer_and_end_with_tier_7()
    {
        Join();

        // The prices of the game's table, which leap at the sixth search of a day.
        int[] gold = [Match().Answer.now_money, .. Enumerable.Range(0, 6).Select(_ => Match(pay: 1).Answer.now_money)];
        IEnumerable<int> prices = gold.Zip(gold[1..], static (before, after) => before - after);
        Assert.Equal([1000, 2000, 3000, 4000, 5000, 12_000], prices);

        const int ScoreOfTier7 = 900;
        server.Touch<ArenaBook, int>(player, static (book, call) => book.arena.Gain(ScoreOfTier7, Tov_PvpManager.RegularArena, call));
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Match(pay: 1).Result);
    }

    [Fact]
    public void A_fight_that_never_began_costs_nothing()
    {
        const int Score = 150;
        Join(Score);

        // The client's menu asks how the player stands, so it never got the answer with which the fight would have begun.
        Tov_NetPvpGameEnd unknown = Start(stars: 3);
        Tov_NetPvpInfo.ResultInfo info = Info;
        Assert.Equal((Score, MostTickets, unknown.data!.target), (info.score, info.ticket, Match().Answer.target_info!.user_key));
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(unknown, player).Result);

        // At the next login no defeat is told of.
        LogIn();
        Assert.Equal(0, Notices());
    }

    [Fact]
    public void Without_a_ticket_a_fight_costs_gems_once_even_if_its_start_is_asked_for_twice()
    {
        Join();
        int gems = server.Touch<ArenaTickets, int>(player, static (tickets, call) =>
        {
            tickets.Take(MostTickets, call);
            return call.Get<Bag>()[Tov_Property.Gem];
        });
        Match();
        int first = PayForFight(), second = PayForFight();
        Assert.InRange(first, 1, gems - 1);
        Assert.Equal(first, second);

        int PayForFight() => server.Ask(new Tov_NetPvpGameStart { data = { cash = 1 } }, player).Answer.cash_count;
    }

    [Fact]
    public void After_a_lost_answer_the_player_fights_the_opponent_who_is_shown()
    {
        Join();
        int shown = Match().Answer.target_info!.user_key;
        server.Ask(new Tov_NetPvpGameStart(), player);
        Assert.Equal(shown, Match().Answer.target_info!.user_key);
        int another = Match(pay: 1).Answer.target_info!.user_key;
        server.Ask(Start(stars: 3), player);
        Assert.Equal(another, Record[0].def_user_key);
    }

    [Fact]
    public void An_abandoned_fight_counts_like_one_that_was_given_up()
    {
        const int Score = 150;
        Join(Score);
        Tov_NetPvpGameEnd late = Start(stars: 3);

        // The player closes the game during the fight, signs in again hours later, and is told once that the fight is lost.
        server.Now += TimeSpan.FromHours(5);
        LogIn();
        int notices = Notices();
        LogIn();
        Assert.Equal(notices - 1, Notices());
        Tov_NetPvpInfo.ResultInfo info = Info;
        Assert.Equal((2, 1, FameForLoss), (info.tier, info.play_cnt, info.pvp_point));

        // By the table a defeat costs 12 points. The scores of both sides make that one third to five thirds.
        Assert.InRange(Score - info.score, 12 / 3, 12 * 5 / 3);
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(late, player).Result);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fight_whose_start_was_never_answered_is_taken_back(bool isLimitBattle)
    {
        Join();
        server.Ask(isLimitBattle ? new Tov_NetPvp2MatchUser() : new Tov_NetPvpMatchUser { data = { season_no = ArenaSeasons.Number(server.Now) } }, player);
        Assert.Equal(MostTickets - 1, server.Ask(isLimitBattle ? new Tov_NetPvp2GameStart() : new Tov_NetPvpGameStart(), player).Answer.battle_count);

        server.Ask(new Tov_NetBattleMissed(), player);
        LogIn();
        Tov_NetPvpInfo.ResultInfo info = server.Ask(isLimitBattle ? new Tov_NetPvp2Info() : new Tov_NetPvpInfo(), player).Answer;
        Assert.Equal((MostTickets, 0), (info.ticket, info.play_cnt));
    }

    [Fact]
    public void Residents_attack_only_those_who_take_part()
    {
        Join();
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal((0, 0), (Info.score, Record.Length));
        int score = Fight(stars: 3).score;
        server.Now += TimeSpan.FromDays(1);

        // The world's map, which the player sees first, tells the same rank as the arena.
        int rankOnMap = server.Ask(new Tov_NetTicketTotal(), player).Answer.pvp_rank;
        Assert.Equal(Info.rank, rankOnMap);
        int now = Info.score;
        Tov_NetPvpRecordList.UserBattleRecordData[] defences = [.. Record.Where(fight => fight.def_user_key == player)];

        // Somebody attacks every eight hours.
        Assert.Equal((3, now), (defences.Length, score + defences.Sum(static fight => fight.def_point)));
    }

    [Fact]
    public void A_season_pays_whoever_has_fought_and_halves_the_score()
    {
        // With this score the player is in the third tier, whose season pays 200 gems, 3000 elixir and 20 fame. The next season begins with half the score.
        const int Score = 445;
        Join(Score);
        server.Now += TimeSpan.FromDays(SeasonDays);
        Tov_NetPvpInfo.ResultInfo info = Info;
        Tov_NetPvpInfo.SeasonNotice notice = info.season_notice!;
        Assert.Equal(
            new { noticeScore = Score, tier = 3, score = Score / 2, pvp_point = 20 },
            new { noticeScore = notice.score, notice.tier, info.score, info.pvp_point });
        Assert.Equal([200, 3000], Letters("letter_season").Order());

        // The player has read the notice. A season without a fight halves the score too, but pays nothing.
        server.Ask(new Tov_NetPvpSeasonReward(), player);
        server.Now += TimeSpan.FromDays(SeasonDays);
        Assert.Equal((Score / 4, null), (Info.score, Info.season_notice));
        Assert.Equal(2, Letters("letter_season").Length);
    }

    [Fact]
    public void A_fight_that_outlasts_its_season_makes_the_new_one_pay()
    {
        Join();
        server.Now = ArenaSeasons.SeasonEnd(server.Now).AddMinutes(-1);
        Tov_NetPvpGameEnd report = Start(stars: 3);
        server.Now += TimeSpan.FromMinutes(3);
        server.Ask(report, player);
        int season = Info.season_no;
        server.Now += TimeSpan.FromDays(SeasonDays);
        Assert.Equal(season, Info.season_notice?.season_no);
    }

    [Fact]
    public void A_client_that_still_shows_the_old_season_gets_no_opponent()
    {
        Join();
        int season = Info.season_no;
        server.Now += TimeSpan.FromDays(SeasonDays);
        Assert.Equal(Tov_NetErrorCode.PVP_SEASON_END, server.Ask(new Tov_NetPvpMatchUser { data = { season_no = season } }, player).Result);
    }

    [Fact]
    public void The_champions_of_a_season_are_announced_and_stay_in_its_history_with_their_squads()
    {
        Join(score: 445);
        server.Now += TimeSpan.FromDays(SeasonDays);
        Tov_NetPvpInfo.SeasonNotice notice = Info.season_notice!;
        (string Name, int Score)[] best = History();
        (string, int)[] announced =
        [
            (notice.rank1_name, notice.rank1_score),
            (notice.rank2_name, notice.rank2_score),
            (notice.rank3_name, notice.rank3_score),
        ];
        Assert.Equal(announced, best[..3]);
        Assert.Equal(best.OrderByDescending(static row => row.Score), best);

        // Players read these dates. The day after the last one belongs to the next season.
        Tov_NetPvpSeasonRanking.ResultInfo season = Season(notice.season_no);
        Assert.Equal(SeasonDays - 1, (Wire.ReadTime(season.end_dt) - Wire.ReadTime(season.start_dt)).Days);

        // Two seasons later some of the champions have moved away, but their squads are still known.
        server.Now += TimeSpan.FromDays(2 * SeasonDays);
        Assert.Equal(best, History());
        Assert.All(Champions(notice.season_no), row => Assert.Equal(SquadRules.Size, HeroesOf(row.user_key)));

        (string Name, int Score)[] History() => [.. Champions(notice.season_no).Select(static row => (row.nickname, row.score))];

        int HeroesOf(int champion) =>
            server.Ask(new Tov_NetPvpInfoSearch { data = { target = champion } }, player).Answer.target_info!.general_list.Length;
    }

    [Fact]
    public void A_new_season_halves_everybodys_score_so_that_the_player_keeps_the_rank()
    {
        Join(score: 600);
        server.Now = ArenaSeasons.SeasonEnd(server.Now).AddDays(-1);
        Dictionary<int, int> sunday = Scores();
        int rank = Info.rank;
        server.Now += TimeSpan.FromDays(1);

        // With luck a score changes by a few points within the night, which are many for somebody who has hardly any.
        Assert.All(Scores().Where(row => sunday.GetValueOrDefault(row.Key) > 200), row => Assert.InRange(row.Value / (float)sunday[row.Key], 0.35f, 0.65f));
        Assert.InRange(Info.rank, rank - 5, rank + 5);
    }

    [Fact]
    public void Residents_lose_points_too_within_a_day_and_at_once_when_the_player_beats_them()
    {
        Join(score: 600);
        Dictionary<int, int> before = Scores();
        server.Now += TimeSpan.FromDays(1);
        Dictionary<int, int> after = Scores();
        Assert.Contains(before, row => after.TryGetValue(row.Key, out int score) && score < row.Value);

        int opponent = Match().Answer.target_info!.user_key;
        Fight(stars: 3);
        Assert.Equal(opponent, Record[0].def_user_key);
        Assert.InRange(Scores()[opponent], 0, after[opponent] - 1);
    }

    [Fact]
    public void The_ranking_of_the_last_evening_is_the_one_that_counts()
    {
        Join(score: 1500);
        server.Now = ArenaSeasons.SeasonEnd(server.Now).AddHours(-3);
        int rank = Info.rank;
        string[] best = [.. Ranking(Tiers).Take(3).Select(static row => row.nickname)];

        // The player comes back after the whole next season.
        server.Now += TimeSpan.FromDays(20);
        Tov_NetPvpInfo.SeasonNotice notice = Info.season_notice!;
        Assert.Equal([$"{rank}", .. best], [$"{notice.rank}", notice.rank1_name, notice.rank2_name, notice.rank3_name]);
    }

    [Fact]
    public void A_champion_stands_in_the_history_and_gets_a_trophy()
    {
        // No resident has such a score.
        Join(score: 3000);
        server.Now += TimeSpan.FromDays(SeasonDays);
        int season = Info.season_no - 1;
        Assert.Equal(player, Champions(season)[0].user_key);
        UserTrophyData[] trophies = server.Ask(new Tov_NetUserTrophy(), player).Answer.UserTrophyList;
        Assert.Equal(1, Assert.Single(trophies, static trophy => trophy.trophy_type != Tov_UserTropyItem.ChapterTrophy).rank);

        // From the fifth tier on the season also brings a box.
        Assert.Contains(1, Letters("letter_season"));
    }

    [Fact]
    public void Residents_fill_every_tier_and_have_the_power_that_lists_claim()
    {
        // A season begins with half the scores, and so without anybody in the highest tiers.
        Join();
        server.Now = ArenaSeasons.SeasonEnd(server.Now).AddHours(-3);
        Assert.All(Enumerable.Range(1, Tiers), tier => Assert.InRange(Ranking(tier).Length, 3, 35));
        float[] parts = server.Touch<float[]>(player, static call =>
            [.. Town.UpToDate(call).residents.Select(resident => (float)SquadProfile.Of(resident, call).Power / resident.Progress(call).power)]);

        // A level more or less is a large step for the squads of newcomers.
        Assert.All(parts, static part => Assert.InRange(part, 0.9f, 1.07f));
    }

    [Fact]
    public void The_ranking_around_the_player_is_that_of_the_whole_tier()
    {
        // A new player stands at the upper end of the third tier, right below the fourth.
        const int Tier = 3;
        Join(score: 449);
        Tov_NetPvpRankingList.UserBattleRankingData[] around = server.Ask(new Tov_NetPvpMyRankingList(), player).Answer.rank_list;
        Assert.Contains(around, row => row.user_key == player);
        Assert.Equal(Ranking(Tier).Select(static row => row.user_key), around.Select(static row => row.user_key));
    }

    private void Join(int score = 0) => player = server.JoinGrown(7, call => call.JoinArena(score));

    /// <summary>Signs the player in anew, as the next start of the program does.</summary>
    private void LogIn() => server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = GrownAccount.UsualName } });

    /// <summary>The number of notices that the player gets at the start.</summary>
    private int Notices() => server.Ask(new Tov_NetNotice(), player).Answer.notice.Length;

    /// <param name="pay">1 for another opponent than the last one, which costs gold.</param>
    private (int Result, Tov_NetPvpMatchUser.ResultInfo Answer) Match(int pay = 0) =>
        server.Ask(new Tov_NetPvpMatchUser { data = { season_no = ArenaSeasons.Number(server.Now), pay_find = pay } }, player);

    /// <summary>Begins a fight and returns the report that the client would send after five seconds.</summary>
    private Tov_NetPvpGameEnd Start(int stars)
    {
        int target = Match().Answer.target_info!.user_key;
        server.Ask(new Tov_NetPvpGameStart(), player);
        server.Now += TimeSpan.FromSeconds(5);
        int code = server.Touch<ServerBattle, int>(player, static (battle, _) => VictoryProof.Of(battle.level, battle.heroesOwned, battle.time));
        return new() { data = { star = stars, code = code, target = target } };
    }

    /// <summary>Fights to the end. Without a star the fight is lost.</summary>
    private Tov_NetPvpGameEnd.ResultInfo Fight(int stars) => server.Ask(Start(stars), player).Answer;

    private Tov_NetPvpRankingList.UserBattleRankingData[] Ranking(int tier) =>
        server.Ask(new Tov_NetPvpRankingList { data = { tier = tier } }, player).Answer.rank_list;

    /// <summary>The residents' scores of today, by their keys.</summary>
    private Dictionary<int, int> Scores() =>
        server.Touch(player, static call => Town.UpToDate(call).ArenaScores(call.Today).ToDictionary(static row => row.Key, static row => row.Score));

    /// <summary>The best players of a past season.</summary>
    private Tov_NetPvpSeasonRanking.RankerData[] Champions(int season) => Season(season).eleven;

    private Tov_NetPvpSeasonRanking.ResultInfo Season(int number) =>
        server.Ask(new Tov_NetPvpSeasonRanking { data = { season_idx = number } }, player).Answer;

    /// <summary>How much of its first gift each letter with a title brings.</summary>
    private int[] Letters(string title) => server.Touch<Mailbox, int[]>(player, (mail, _) =>
        [.. mail.letters.Where(letter => letter.title == title).Select(static letter => letter.gifts[0].Count)]);
}
