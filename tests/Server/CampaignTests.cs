using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>Battles of the campaign, by the small tables of <see cref="TestServer"/>.</summary>
public sealed class CampaignTests : IDisposable
{
    private readonly TestServer server = new();
    private readonly int player;

    public CampaignTests() => player = server.Join("7", "Cinder");

    private Tov_UserGame.ResultInfo State => server.Load(player);

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_victory_brings_what_the_tables_say()
    {
        Tov_NetStageEnd report = Win(1, stars: 2);
        report.data.gold = 90;
        Tov_NetStageEnd.ResultInfo answer = server.Ask(report, player).Answer;

        // By the small tables a victory brings 50 gold beside what was picked up, 25 elixirs, 30 points for the player and 60 for each hero. The first one in a
        // stage also brings 150 gems. Every victory finds a lantern for the festival.
        Assert.Equal((90 + 50, 25), (answer.reward_gold, answer.reward_stone));
        Assert.Equal((30, 60), (answer.reward_char_exp, answer.reward_general_exp));
        Assert.Equal(((int)Tov_Property.Gem, 150), (answer.first_type, answer.first_cnt));
        Assert.Equal(1, answer.collect_event_cnt);
        Tov_UserGame.ResultInfo state = State;
        Assert.Equal((3000 + 140, 300 + 150), (state.User!.money_count, state.User.cash_count));
        const int FirstTickets = 31, Price = 3, GuildCoins = 2;
        Assert.Equal((FirstTickets - Price, GuildCoins), (state.User.ticket_count, state.User.guild_money));
        Assert.Equal(1, state.LastStageTid);

        // Each of a hero's first levels takes 20 points of experience.
        Assert.All(state.UserGeneral, static hero => Assert.Equal((4, 60), (hero.user_general_lv, hero.user_general_lv_exp)));
    }

    [Fact]
    public void A_report_counts_only_for_what_can_happen_in_the_stage()
    {
        Tov_NetStageEnd report = Win(1, stars: 2);
        report.data.item =
        [
            new() { type = (int)Tov_Property.Upgrade_2, cnt = 1 },
            new() { type = (int)Tov_Property.Equip_Material_0, cnt = 2 },
            new() { type = (int)Tov_Property.Promotion_1, cnt = 1000 },
            new() { type = (int)Tov_Property.Gem, cnt = 5 },
        ];
        report.data.mission =
        [
            new() { type = MissionBook.ContinuingList, idx = 1, cnt = 1000 },
            new() { type = MissionBook.ContinuingList, idx = 3, cnt = 1 },
            new() { type = MissionBook.DailyList, idx = 1, cnt = 1 },
            new() { type = 9 },
        ];
        Tov_NetStageEnd.ResultInfo answer = server.Ask(report, player).Answer;

        // Of the thousand beaten heroes that were reported, only the four on the map count. There is no third continuing mission, and no list 9.
        Assert.Equal([(MissionBook.ContinuingList, 1, 4), (MissionBook.DailyList, 1, 1)], answer.mission_list.Select(static row => (row.type, row.idx, row.cnt)));

        // Four enemy heroes and three boxes can drop seven things: the first three and four of the thousand stones. Gems never drop. The victory itself brings 25
        // elixirs, which are Upgrade_1.
        Assert.Equal(
            [(Tov_Property.Upgrade_1, 25), (Tov_Property.Upgrade_2, 1), (Tov_Property.Promotion_1, 4), (Tov_Property.Equip_Material_0, 2)],
            State.UserItem.Select(static item => ((Tov_Property)item.item_key, item.item_count)));
    }

    [Fact]
    public void Victories_tell_the_stories_and_the_client_says_how_far_the_guides_are()
    {
        server.Ask(Win(1, stars: 2), player);
        Assert.Equal(Word(story: 1, TutorialType.End), State.User!.tutorial);

        // Both stand in one number, of which the client can change only the guides.
        var setting = new Tov_NetTutorialSetting { data = { tutorial = Word(story: 9, TutorialType.WeekDungeon_End) } };
        Assert.Equal(Word(story: 1, TutorialType.WeekDungeon_End), server.Ask(setting, player).Answer.tutorial);

        // An earlier stage, played once more, leaves the later stories told.
        server.Ask(Win(2, stars: 1), player);
        server.Ask(Win(1, stars: 1), player);
        Assert.Equal(Word(story: 2, TutorialType.WeekDungeon_End), State.User!.tutorial);

        static int Word(int story, TutorialType guides) => (story << Tov_TutorialManager.StoryShift) + (int)guides;
    }

    [Fact]
    public void Heroes_stop_where_their_grade_ends()
    {
        // Four victories bring 240 points. The first grade ends on level 10, which takes 180.
        for (int i = 0; i < 4; i++)
        {
            server.Ask(Win(1, stars: 3), player);
        }

        Assert.All(State.UserGeneral, static hero => Assert.Equal((10, 180), (hero.user_general_lv, hero.user_general_lv_exp)));
    }

    [Fact]
    public void A_player_above_the_last_level_is_put_back_on_it()
    {
        server.Touch(player, static (PlayerProgress progress, Call _) => (progress.level, progress.exp) = (3, 999));
        server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = "7" } });

        // The table ends with level 3 and 240 points, and a victory brings no more.
        Assert.Equal((3, 240), (State.UserCharacter!.lv, State.UserCharacter.lv_exp));
        Tov_NetStageEnd.ResultInfo answer = server.Ask(Win(1, stars: 3), player).Answer;
        Assert.Equal((3, 240), (answer.char_lv, answer.char_exp));
    }

    /// <summary>Begins a battle and wins it in half a minute. Returns the report as an honest client makes it, which is still to be sent.</summary>
    private Tov_NetStageEnd Win(int stage, int stars)
    {
        var start = new Tov_NetStageStart { data = { stage_tid = stage, slot = 1 } };

        // A report of a victory is proved with what this answer calls the time.
        int time = int.Parse(server.Ask(start, player).Answer.time);
        server.Now += TimeSpan.FromSeconds(30);
        Tov_UserGame.ResultInfo state = State;
        return new()
        {
            data =
            {
                stage_tid = stage,
                slot = 1,
                clear_status = stars,
                time = VictoryProof.Of(state.UserCharacter!.lv - 1, state.UserGeneral.Length, time),
            },
        };
    }
}
