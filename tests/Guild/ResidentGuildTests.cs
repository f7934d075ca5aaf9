/*
 * Checks how the guilds of residents live on while the clock moves: who joins and leaves, who
 * ranks where, whom a guild meets in the contest and what the end of a week pays. A test sets or
 * advances server.Now, and the next request or GuildHall.UpToDate makes up for the days in
 * between. Raids and contests run from Monday to Sunday, so many tests choose their dates by the
 * day of the week. Where a situation would be hard to reach by requests, Touch changes guilds
 * directly or runs the pairing itself. OpponentsWeek, JoinAsDeputy and AssertRankings serve
 * several of these checks or keep them short.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Guilds;

/// <summary>The guilds of the residents, and what happens in them while time passes.</summary>
public sealed class ResidentGuildTests : IDisposable
{
    /// <summary>Half an hour before the week's raid and contest end.</summary>
    private static readonly DateTime LateOnSunday = new(2026, 5, 3, 23, 30, 0);

    private readonly TestServer server = new(withContent: true);

    public void Dispose() => server.Dispose();

    [Fact]
    public void For_200_days_there_are_guilds_to_join_and_to_fight_and_rankings_are_in_order()
    {
        int member = server.JoinGrown(7, static call => call.JoinGuild());
        // The newcomer stays without a guild for the whole run, to see what guilds are offered to
        // somebody who looks for one.
        int newcomer = server.JoinGrown(3, nickname: "Newcomer");
        HashSet<int> news = [];
        // The clock moves after the checks of a day, so day 0 is the server's first day and day n
        // is exactly n days later.
        for (int day = 0; day < 200; day++, server.Now += TimeSpan.FromDays(1))
        {
            int[] told = [.. server.Ask(new Tov_NetGuildInviteMessage(), member).Answer.Msg.Select(static message => message.msg_type)];
            bool hasBuff = server.Touch(member, static call => GuildHall.OwnGuild(call)!.RunningBuff(call) > 0);
            // The check goes one way: news of a buff requires a running buff, but a buff may run
            // without news.
            Assert.True(hasBuff || !told.Contains((int)GuildMessage.Buff), $"news of a buff that has run out by day {day}");
            news.UnionWith(told);
            Assert.InRange(server.Ask(new Tov_NetGuildInfo(), member).Answer.member_list.Length, 5, Tov_GuildManager.MaxMemberCount);
            Assert.Contains(server.Ask(new Tov_NetGuildRecommend(), newcomer).Answer.guild_list, static guild => guild.open > 0);

            Tov_NetGuildBattleInfo.ResultInfo contest = server.Ask(new Tov_NetGuildBattleInfo(), member).Answer;
            AssertRankings(member, contest);
            // A contest that is over gives way to the next one when its reward is asked for.
            // Without this request the later days would have no running contest to check.
            if (contest.competition_status == ContestStatus.Over)
            {
                server.Ask(new Tov_NetGuildBattleReward(), member);
            }
            else if (day >= 7)
            {
                // By now the first Monday has passed, on which the player's guild got an opponent.
                Assert.True(contest.competition_status == ContestStatus.Running, $"no opponent on day {day}");
            }

            // Wars find their enemy apart from the weekly contest, so this is asked on each day,
            // whatever the state of the contest.
            bool hasEnemy = server.Touch(
                member, static call => WarMatching.Match(GuildHall.OwnGuild(call)!, WarClock.Now(call), call) != null);
            Assert.True(hasEnemy, $"no enemy for a war on day {day}");
        }

        // Without this the check of the buff's news could pass merely because no such news ever
        // came.
        Assert.Contains((int)GuildMessage.Buff, news);
    }

    [Fact]
    public void A_newcomer_is_offered_a_guild_with_beginners_and_with_members_who_have_nearly_reached_the_end()
    {
        int newcomer = server.JoinGrown(3, nickname: "Newcomer");
        // A search by key shows the members of a guild without joining it. The first guild of the
        // list is taken, as the one offered foremost.
        var look = new Tov_NetGuildSearchKey { data = { guild_key = Recommended(newcomer)[0] } };
        UserGuildMemberData[] mates = server.Ask(look, newcomer).Answer.member_list;
        Assert.Contains(mates, static mate => mate.lv <= 20);
        Assert.Contains(mates, static mate => mate.lv >= 45);
    }

    [Fact]
    public void Whoever_comes_back_to_the_list_of_guilds_finds_the_same_ones()
    {
        int newcomer = server.JoinGrown(3, nickname: "Newcomer");
        // No time passes between the two requests. The arrays are compared place by place, so the
        // order must be the same too.
        Assert.Equal(Recommended(newcomer), Recommended(newcomer));
    }

    [Fact]
    public void On_Monday_the_raid_pays_for_the_rank_that_the_guild_had_on_Sunday_night()
    {
        // Only members who have taken part are paid.
        int player = server.JoinGrown(7, static call => call.JoinGuild().Require(call.UserKey).AddRaid(1000));
        server.Now = LateOnSunday;
        // The rank has to be read before the clock passes midnight, as the new week starts a
        // ranking of its own.
        int rank = server.Ask(new Tov_NetGuildInfo(), player).Answer.guild!.rank;
        server.Now += TimeSpan.FromHours(1);
        Tov_NetGuildInfo.SeasonReward reward = server.Ask(new Tov_NetGuildInfo(), player).Answer.raid_season_reward!;
        // The gems depend on the rank alone. Rank 3 still pays 50, rank 4 pays 30 and rank 11 pays
        // 15.
        int gems = rank switch
        {
            <= 3 => 50,
            <= 10 => 30,
            _ => 15,
        };
        Assert.Equal((rank, gems), (reward.rank, reward.cnt1));
    }

    [Fact]
    public void A_won_contest_pays_once_on_Monday_and_then_the_next_one_begins()
    {
        // The player's raids alone are enough to break the other guild's shield.
        int player = server.JoinGrown(7, static call => call.JoinGuild().Require(call.UserKey).AddRaid(20_000_000));
        server.Now = LateOnSunday;
        Tov_NetGuildBattleInfo.ResultInfo sunday = server.Ask(new Tov_NetGuildBattleInfo(), player).Answer;
        // The player's guild is side a of its own match, so shield b is the opponent's, and 0
        // means that it is broken.
        Assert.Equal((ContestStatus.Running, 0), (sunday.competition_status, sunday.my_guild_match!.guild_now_shield_b));
        server.Now += TimeSpan.FromHours(1);
        // The key is that of Sunday's contest. Once the week is over, its list of matches is
        // refused instead of being shown as if the contest still ran.
        var oldMatches = new Tov_NetGuildBattleMatchList { data = { competition_key = sunday.competition_key, page = 1 } };
        Assert.Equal(Tov_NetErrorCode.PVP_SEASON_END, server.Ask(oldMatches, player).Result);
        Assert.Equal(ContestStatus.Over, server.Ask(new Tov_NetGuildBattleInfo(), player).Answer.competition_status);
        // The order of these requests is part of the test. The contest stays over until the reward
        // is taken, a second request for the reward is refused, and then the next contest is
        // running.
        Tov_NetGuildBattleReward.ResultInfo result = server.Ask(new Tov_NetGuildBattleReward(), player).Answer;
        Assert.Equal((sunday.my_guild_match.guild_key_a, GrownAccount.UsualName), (result.my_guild_match!.winner_guild_key, result.mvp_name_a));
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetGuildBattleReward(), player).Result);
        Assert.Equal(ContestStatus.Running, server.Ask(new Tov_NetGuildBattleInfo(), player).Answer.competition_status);

        // The contest pays gold and gems, each in a letter of its own.
        Assert.Equal(2, server.Touch(player, static (Mailbox mail, Call _) => mail.letters.Count(static letter => letter.title == "letter_contest")));

        // The end of the week also makes the best raider deputy, who is the player here.
        var news = server.Ask(new Tov_NetGuildInviteMessage(), player).Answer.Msg;
        Assert.Contains(news, static message => message.msg_type == (int)GuildMessage.Appointed);
    }

    [Theory]
    [InlineData(9)]
    [InlineData(30)]
    public void A_guild_of_any_size_meets_an_equal_in_the_contest(int size)
    {
        int player = server.JoinGrown(14, static call => call.JoinGuild());
        (int ours, int theirs) = server.Touch(player, call =>
        {
            var hall = GuildHall.UpToDate(call);
            Guild guild = GuildHall.OwnGuild(call)!;
            // Only ordinary residents are sent away. The player, the master and the deputies stay,
            // so the guild needs enough ordinary residents to get down to the size.
            while (guild.members.Count > size)
            {
                hall.Remove(guild, guild.members.Find(static member => member.IsResident() && member.grade == GuildGrade.Member)!, call);
            }

            // The other guilds fill up the player's guild if it is too small. The loop runs over a
            // copy of the list, because members are removed from the guilds on the way.
            foreach (Guild other in hall.guilds.Where(other => other != guild).ToArray())
            {
                // At most two come from one guild, so that no possible opponent is weakened much.
                // If five are missing, three guilds give 2, 2 and 1. Once the size is reached this
                // is 0 and nobody else is taken.
                int wanted = Math.Min(2, size - guild.members.Count);
                foreach (GuildMember recruit in other.members.FindAll(static member => member.grade == GuildGrade.Member).Take(wanted))
                {
                    hall.Remove(other, recruit, call);
                    guild.Add(recruit.key, GuildRaid.SeasonBegin(call), call);
                }
            }

            // The pairing is made anew, because the matches that the hall already has were made
            // before the guilds were changed. Single also checks that the guild is in exactly one
            // match.
            ContestMatch match = new ContestPairing(hall, call).Pair().Single(match => match.Has(guild));
            return (Strength(guild), Strength(hall.Find(match.first == guild.key ? match.second : match.first)!));

            // This counts the usual raid of each resident, worked out from the usual power. The
            // player is left out, so the comparison is one of residents with residents.
            int Strength(Guild side) => (int)side.members.Where(static member => member.IsResident())
                .Sum(member => GuildRaid.UsualScore(GuildHall.UsualPowerOf(member.key, call)));
        });
        // The cast keeps the fraction. In whole numbers 950 / 1000 would be 0. The opponent may
        // differ by a tenth either way.
        Assert.InRange(theirs / (double)ours, 0.9, 1.1);
    }

    [Fact]
    public void A_young_guild_wins_the_contest_if_both_score_the_same()
    {
        // Its opponent is as strong as the guild will be with the members whom it finds in the week.
        int master = server.JoinGrown(14, static call => call.LeadGuild());
        Assert.True(server.Touch(master, static call =>
        {
            var hall = GuildHall.UpToDate(call);
            Guild guild = GuildHall.OwnGuild(call)!;
            ContestMatch match = new ContestPairing(hall, call).Pair().Single(match => match.Has(guild));
            // With all scores at zero neither side is ahead, so what decides is the rule for a
            // tie.
            hall.guilds.ForEach(static each => each.members.ForEach(static member => member.raidScore = 0));
            // Decide leaves the result in the membership of the player, where the next line reads
            // it.
            match.Decide(hall, call);
            return call.Get<Membership>().contestResult!.my_guild_match!.winner_guild_key == guild.key;
        }));
    }

    [Fact]
    public void A_young_guilds_opponent_is_as_strong_if_the_master_comes_only_in_the_middle_of_the_week()
    {
        Assert.InRange(OpponentOnDay(3) / OpponentOnDay(0), 0.75, 1.25);

        // What the opponent is expected to score if the master, who has founded the guild on a Wednesday, next looks in on a day of the following week.
        static float OpponentOnDay(int day)
        {
            // Each call needs a town of its own that starts on the same Wednesday, since the clock
            // of a shared server would already have moved on for the second call.
            using var town = new TestServer(withContent: true) { Now = new DateTime(2026, 5, 6, 19, 0, 0) };
            int master = town.JoinGrown(7, static call => call.SetAmount(Tov_Property.GoldCoin, 1_000_000));
            town.Ask(new Tov_NetGuildMake { data = { name = "Moonlit", open = GuildJoining.AtOnce } }, master);
            // From Wednesday 6 May, five days lead to Monday 11 May, and with day = 3 it is
            // Thursday 14 May. Nothing is asked in between, so the server makes up for the missed
            // days at once.
            town.Now += TimeSpan.FromDays(5 + day);
            return town.Touch(master, OpponentsWeek);
        }
    }

    [Fact]
    public void A_player_who_lets_nobody_in_meets_a_guild_as_strong_as_the_player_alone()
    {
        server.Now = new DateTime(2026, 5, 4, 19, 0, 0);
        int master = server.JoinGrown(30, static call => call.SetAmount(Tov_Property.GoldCoin, 1_000_000));
        server.Ask(new Tov_NetGuildMake { data = { name = "Moonlit", open = GuildJoining.ByRequest } }, master);

        // Some residents wait for an answer, as on every day of the next week. The player alone scores as much as a small guild.
        server.Now += TimeSpan.FromDays(6);
        Assert.NotEmpty(server.Ask(new Tov_NetGuildMemberWait(), master).Answer.standby_list);
        const int Score = 32_000_000;
        // The score must be there on Sunday, before the week ends, because the opponent of the
        // next week is chosen by what the guild has scored in this one.
        server.Touch(master, static call => GuildHall.OwnGuild(call)!.Require(call.UserKey).AddRaid(Score));
        server.Now += TimeSpan.FromDays(1);
        // The opponent's usual week must lie between 27.2 and 35.2 million. The residents who wait
        // for an answer aren't members and mustn't make the opponent stronger.
        Assert.InRange(server.Touch(master, OpponentsWeek) / Score, 0.85, 1.1);
    }

    [Fact]
    public void A_master_who_deletes_the_account_leaves_the_guild_and_the_week_still_ends()
    {
        int master = server.JoinGrown(7, static call => call.LeadGuild().Require(call.UserKey).AddRaid(1000), nickname: "Cinder");
        // The second account keeps the usual name, which is why the first was given another. It is
        // admitted directly to the master's guild, so that a player is left there who can look at
        // it later.
        int mate = server.JoinGrown(7, call => GuildHall.UpToDate(call).Admit(GuildHall.UpToDate(call).GuildOf(master)!, call.UserKey, call));
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetUserUnscribe { data = { zp_key = "Cinder" } }, master).Result);
        // Seven days always contain the end of a week. The mate's load is the first request after
        // it, and has to settle a week in which a deleted account had scored.
        server.Now += TimeSpan.FromDays(7);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_UserGame(), mate).Result);
        Assert.Null(server.Touch(mate, call => GuildHall.OwnGuild(call)!.Find(master)));
    }

    [Fact]
    public void Whoever_has_left_hears_no_more_of_the_guilds_buff()
    {
        int player = server.JoinGrown(7, static call =>
        {
            Guild guild = call.JoinGuild();
            var hall = GuildHall.UpToDate(call);
            // The buff starts while the player is still a member, and only then does the player
            // leave. In the other order the test would prove nothing.
            hall.StartBuff(guild, buff: 1, guild.Master.key, call);
            hall.Remove(guild, guild.Require(call.UserKey), call);
        });
        Assert.Empty(server.Ask(new Tov_NetGuildInviteMessage(), player).Answer.Msg);
    }

    [Fact]
    public void Residents_who_were_sent_away_do_not_come_back()
    {
        int master = server.JoinGrown(7, static call => call.LeadGuild().open = GuildJoining.AtOnce);
        HashSet<int> removed = [];
        for (int day = 0; day < 5; day++, server.Now += TimeSpan.FromDays(1))
        {
            UserGuildMemberData[] members = server.Ask(new Tov_NetGuildMemberList(), master).Answer.member_list;
            int[] mates = [.. members.Select(static row => row.user_key).Where(key => key != master)];
            // New residents have to come each day, otherwise the loop below would have nothing to
            // check.
            Assert.NotEmpty(mates);
            foreach (int mate in mates)
            {
                // The check must come before the key is added, or each mate would be found among
                // those sent away.
                Assert.DoesNotContain(mate, removed);
                removed.Add(mate);
                server.Ask(new Tov_NetGuildKick { data = { target_user_key = mate } }, master);
            }
        }
    }

    [Fact]
    public void A_guild_grows_and_is_paid_for_the_days_that_its_master_is_away()
    {
        // It is the first day of a week.
        server.Now = new DateTime(2026, 5, 4, 19, 0, 0);
        int master = server.JoinGrown(7, static call => call.SetAmount(Tov_Property.GoldCoin, 1_000_000));
        server.Ask(new Tov_NetGuildMake { data = { name = "Moonlit", open = GuildJoining.AtOnce } }, master);
        server.Now += TimeSpan.FromDays(4);
        UserGuildMemberData[] members = server.Ask(new Tov_NetGuildMemberList(), master).Answer.member_list;
        // The master and two residents for each of four days: 1 + 4 * 2 = 9.
        Assert.Equal(1 + (4 * 2), members.Length);
        // The master is the first in the list and is skipped. The residents must have joined on
        // four different dates, not all on the day on which the master looks in again.
        Assert.Equal(4, server.Touch(master, static call => GuildHall.OwnGuild(call)!.members.Skip(1).DistinctBy(static mate => mate.joined.Date).Count()));

        // A new guild has its first contest in the next week. Then the master misses the ends of three.
        server.Now += TimeSpan.FromDays(3);
        server.Ask(new Tov_NetGuildInfo(), master);
        server.Now += TimeSpan.FromDays(3 * 7);
        server.Ask(new Tov_NetGuildInfo(), master);

        // Each contest pays in two letters.
        Assert.Equal(3 * 2, server.Touch(master, static (Mailbox mail, Call _) => mail.letters.Count(static letter => letter.title == "letter_contest")));
    }

    [Fact]
    public void A_resident_master_accepts_two_residents_a_day()
    {
        int deputy = JoinAsDeputy();
        int before = Members();
        server.Now += TimeSpan.FromDays(1);
        // Counting again sends a new request, which lets the server live through the day first.
        // That nobody is left waiting shows that the master has answered and not the deputy.
        Assert.Equal(before + 2, Members());
        Assert.Empty(server.Ask(new Tov_NetGuildMemberWait(), deputy).Answer.standby_list);

        int Members() => server.Ask(new Tov_NetGuildMemberList(), deputy).Answer.member_list.Length;
    }

    [Fact]
    public void A_deputy_follows_the_master_who_leaves_and_is_told_so()
    {
        int deputy = JoinAsDeputy();
        // The master is removed on the server, as no request is sent for a resident. The player is
        // the only deputy, so nobody else of that grade can follow.
        server.Touch(deputy, static call => GuildHall.UpToDate(call).Remove(GuildHall.OwnGuild(call)!, GuildHall.OwnGuild(call)!.Master, call));
        Assert.Contains(server.Ask(new Tov_NetGuildInviteMessage(), deputy).Answer.Msg, static news => news.msg_type == (int)GuildMessage.Master);
        Assert.Equal(deputy, server.Touch(deputy, static call => GuildHall.OwnGuild(call)!.Master.key));
    }

    [Fact]
    public void A_guild_of_nine_residents_gives_a_players_guild_only_one_of_them_in_a_day()
    {
        int master = server.JoinGrown(7, static call => call.LeadGuild().open = GuildJoining.AtOnce);
        int moved = server.Touch(master, static call =>
        {
            // The player's guild takes nobody but the members of one guild.
            var hall = GuildHall.UpToDate(call);
            Guild own = GuildHall.OwnGuild(call)!;
            Guild other = hall.guilds.First(guild => guild != own && guild.members.Count >= 9);
            // From a guild of 12 this removes the last 3. The keys are noted right after it,
            // because whoever moves during the day is no longer in this list afterwards.
            other.members.RemoveRange(9, other.members.Count - 9);
            int[] nine = [.. other.members.Select(static member => member.key)];
            // All residents but the nine count as turned away, so a newcomer can come from nowhere
            // else. A guild may get two residents a day, so a count of 1 shows the limit for the
            // guild that loses them.
            own.turnedAway = [.. Town.UpToDate(call).residents.Select(static resident => resident.key).Except(nine)];
            // The day is lived through directly, without moving the clock, so nothing else that
            // time brings can change the guilds.
            new GuildResidents(hall, call).LiveThroughDay();
            return own.members.Count(member => nine.Contains(member.key));
        });
        Assert.Equal(1, moved);
    }

    /// <summary>What the opponent of the player's guild usually scores in a week, with those who stay until Sunday.</summary>
    private static float OpponentsWeek(Call call)
    {
        var hall = GuildHall.UpToDate(call);
        Guild guild = GuildHall.OwnGuild(call)!;
        // The hall's own matches are used here. The guild must be in exactly one of them, so this
        // works only in a week in which it has a contest.
        ContestMatch match = hall.matches.Single(match => match.Has(guild));
        // The season ends as Monday begins, so a day earlier is Sunday. Members who move away by
        // then are left out of the sum.
        DateTime sunday = GuildRaid.SeasonEnd(call).AddDays(-1);
        return hall.Find(match.first == guild.key ? match.second : match.first)!.members
            .Where(member => !Town.MovesAway(Town.UpToDate(call).Find(member.key)!, sunday, call))
            .Sum(member => GuildRaid.UsualWeek(GuildHall.UsualPowerOf(member.key, call)));
    }

    /// <summary>Makes an account that is the only deputy of a guild whose master is a resident and decides who may join.</summary>
    private int JoinAsDeputy() => server.JoinGrown(7, static call =>
    {
        Guild guild = call.JoinGuild();
        guild.open = GuildJoining.ByRequest;
        // The other deputies go first. If the player were raised before this, the player would be
        // removed with them.
        guild.members.RemoveAll(static member => member.grade == GuildGrade.Deputy);
        guild.Require(call.UserKey).grade = GuildGrade.Deputy;
    });

    /// <summary>The keys of the guilds that a player is offered.</summary>
    private int[] Recommended(int player) =>
        Array.ConvertAll(server.Ask(new Tov_NetGuildRecommend(), player).Answer.guild_list, static guild => guild.guild_key);

    /// <summary>Checks the order of all guilds, of the members in the raid, and of the members in the contest.</summary>
    private void AssertRankings(int member, Tov_NetGuildBattleInfo.ResultInfo contest)
    {
        // Three pages are put together, and the ranks must run on from page to page as 1, 2, 3 and
        // so forth, without a gap or a repetition.
        UserGuildData[] guilds = [.. Enumerable.Range(1, 3).SelectMany(Page)];
        Assert.InRange(guilds.Length, 10, 25);
        Assert.Equal(Enumerable.Range(1, guilds.Length), guilds.Select(static guild => guild.rank));
        AssertFromHighToLow(guilds.Select(static guild => guild.total_score));
        AssertFromHighToLow(server.Ask(new Tov_NetGuildRaidRank(), member).Answer.rank_list.Select(static row => row.score));
        AssertFromHighToLow(contest.member_list.Select(static row => row.hit_point));

        UserGuildData[] Page(int page) => server.Ask(new Tov_NetGuildRanking { data = { page = page } }, member).Answer.rank_list;
    }

    /// <summary>
    /// The scores are compared with a sorted copy of themselves. Equal neighbours are allowed, so
    /// 9, 5, 5 passes and 5, 9 fails. An empty list passes too.
    /// </summary>
    private static void AssertFromHighToLow(IEnumerable<int> scores) => Assert.Equal(scores.OrderDescending(), scores);
}
