using Hollin.TovRPG;
using Xunit;

namespace Tests.Player;

/// <summary>
/// What the client takes over of an account. Most numbers are those of <see cref="Sample"/>, at the end of this class. What belongs to a hero or a mission
/// comes from the tables of <see cref="PlayerStage"/>.
/// </summary>
public sealed class PlayerLoadTests : IDisposable
{
    /// <summary>The player has seen the first stage's story, and the main guide to its end.</summary>
    private const int TutorialWord = (1 << Tov_TutorialManager.StoryShift) + (int)TutorialType.End;

    private const int OldAccount = 5;

    private readonly PlayerStage stage = new();
    private readonly Tov_UserInfo player;

    public PlayerLoadTests()
    {
        player = stage.Player;
        player.SetAccount(OldAccount, "old", Tov_SNS.GUEST, "key");
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_load_brings_the_players_name_purse_and_progress()
    {
        LoadSample();

        // The client counts levels from 0.
        Assert.Equal(("Mira", 7 - 1), (player.nickName, player.level));
        Assert.Equal(
            new { cash = 300, gold = 4000, ticket = 7, maxSendHeart = 29 },
            new { player.cash, player.gold, player.ticket, player.friendManager.maxSendHeart });

        // Fire, light, water, dark.
        Assert.Equal([1, 3, 2, 4], player.skillPoint);
        Assert.Equal([1, 2, 3, 4], player.heroComposeMileage);
        Assert.Equal(new DateTime(2026, 5, 1, 10, 3, 0), Tov_GameManager.Instance.serverTime);
        Assert.Equal(TutorialWord, player.tutorialLevel);
        Assert.Equal(TutorialType.End, Tov_TutorialManager.Instance.curTutorialType);

        // Each chapter has eight stages.
        Assert.Equal((17, 17 / 8), (player.scenarioManager.CurOpenStage, player.scenarioManager.CurOpenChapter));
        Assert.Equal((4, 12, 13), (player.topManager.towerInfo[0].floor, player.pvpManager.pvpInfo.rank, player.pvp2Manager.pvpInfo.rank));
    }

    [Fact]
    public void A_load_brings_heroes_equipment_and_items()
    {
        LoadSample();
        Tov_InvenHeroData hero = player.heroInven.GetItem(11)!;

        // A load takes the hero's grade for the level of its active skill. Only the list of heroes brings the real one.
        Assert.Equal(
            new { heroId = 1001, level = 9, grade = 0, activeSkillLevel = 0, passiveSkillLevel = 1, element = 0 },
            new { hero.heroId, hero.level, hero.grade, hero.activeSkillLevel, hero.passiveSkillLevel, hero.element });
        Assert.True(hero is { isPrisoner: false, isExplore: false, count: 1 });

        // Of this hero's old friends, the player has the first as hero 12 and lacks two. The second friend doesn't exist at all, which -1 says.
        Assert.Equal([12, -1, 0, 0], hero.relationShip);
        Assert.True(player.heroInven.GetItem(12)!.isPrisoner);
        Assert.Equal((2, 80), (player.heroInven.Count, player.heroInven.MaxCount));
        Assert.Equal((1, 60, 40f), (player.equipInven.Count, player.equipInven.MaxCount, player.equipInven.GetItem(21)!.value[0]));
        Assert.Equal(33, player.itemInven.GetItem(101)!.count);
    }

    [Fact]
    public void A_load_brings_the_guild_and_the_missions()
    {
        LoadSample();
        Tov_GuildManager guild = player.guildManager;
        Assert.True(guild.isGuild);
        Assert.Equal(("Lantern", OldAccount, 250), (guild.guildInfo.guildName, guild.myInfo.userKey, guild.guildCoin));
        Assert.Equal([false, false, true, false], guild.guildBuff);

        Tov_MissionManager missions = player.missionManager;
        Assert.Equal((3, 6), (missions.guideMissionData.type, missions.guideMissionData.maxCount));
        Assert.True(missions.guideMissionData.rewardEnable);
        List<Tov_MissionData> daily = missions.missionDatas[MissionSheet.Daily]!;
        Assert.Equal([true, false], daily.Select(static mission => mission.isActive));
        Assert.Equal([true, false], daily.Select(static mission => mission.rewardEnable));
        Assert.Equal([false, true], daily.Select(static mission => mission.isGetReward));
        Tov_MissionData weekly = Assert.Single(missions.missionDatas[MissionSheet.Weekly]!);
        Assert.Equal((3, 4), (daily[0].maxCount, weekly.maxCount));
        Assert.False(weekly.rewardEnable);
    }

    [Fact]
    public void The_first_three_squads_are_the_campaigns_and_the_other_modes_find_theirs_by_number()
    {
        // The keys of the account's two heroes, whose ids are 1001 and 1002. The first three rows go to the campaign, even if one has another mode's number.
        // That mode gets it too.
        const int One = 11, Two = 12, Nobody = -1;
        Errors.Expect("Hero 8888 stands in no table");
        Tov_UserGame.ResultInfo account = Sample();
        account.UserGeneralSlot =
        [
            Squad(SquadNumber.Arena, power: 100, One, Nobody, Two),
            Squad(SquadNumber.Campaign2, power: 200),
            Squad(SquadNumber.Campaign3, power: 300, Nobody, Two),
            Squad(SquadNumber.GuildRaid, power: 400, One, Nobody, Two),
            Squad(SquadNumber.FireTower, power: 1, One),
            Squad(SquadNumber.Tower, power: 500, Two),
            Squad(SquadNumber.LightTower, power: 600, Nobody, Nobody, One),
            Squad(SquadNumber.GuildWar, power: 700, Two),
            Squad(number: 77, power: 1, One),
        ];
        Assert.True(Load(account));

        Tov_HeroSlotManager campaign = player.scenarioHeroSlot;
        Assert.Equal((1001, 0, 1002), (campaign.SlotInfo(0, 0).heroId, campaign.SlotInfo(0, 1).heroId, campaign.SlotInfo(0, 2).heroId));
        Assert.Equal((1001, 1002), (campaign.SlotInfo(0).heroId, campaign.SlotInfo(2, 1).heroId));
        Assert.Equal([100, 200, 300], campaign.battlePoint);
        Assert.Equal((1002, 100), (player.pvpHeroSlot.SlotInfo(2).heroId, player.pvpHeroSlot.battlePoint[0]));
        Assert.Equal((1002, 400), (player.raidSlot.SlotInfo(2).heroId, player.raidSlot.battlePoint[0]));
        Assert.Equal(1002, player.warSlot.SlotInfo(0).heroId);

        // The normal tower's row empties those that came before it, such as that of fire.
        Assert.Equal([500, 0, 600, 0, 0], player.topSlot.battlePoint);
        Assert.Equal((0, 1001), (player.topSlot.SlotInfo(1, 0).heroId, player.topSlot.SlotInfo(2, 2).heroId));
    }

    [Fact]
    public void Known_heroes_take_their_growth_from_a_load_and_stay_until_the_hero_list()
    {
        // The known hero takes over the level of a second load. The player has left the guild and used up the items meanwhile.
        LoadSample();
        Tov_UserGame.ResultInfo later = Sample();
        later.UserGeneral[0].user_general_lv = 30;
        later.guild = null;
        later.UserItem = [];
        Load(later);
        Assert.Equal(30 - 1, player.heroInven.GetItem(11)!.level);
        Assert.Equal((false, "Lantern"), (player.guildManager.isGuild, player.guildManager.guildInfo.guildName));
        Assert.Equal(0, player.itemInven.Count);

        // The list of heroes replaces them all.
        later.UserGeneral[0].user_general_skill_lv = 4;
        new Tov_NetHeroList().Result(1, Answer(new Tov_NetHeroList.ResultInfo { UserGeneral = [later.UserGeneral[0]] }));
        Tov_InvenHeroData left = Assert.Single(player.heroInven.GetItems());
        Assert.Equal((11, 30 - 1, 4), (left.invenKey, left.level, left.activeSkillLevel));
    }

    [Fact]
    public void With_another_account_the_heroes_and_the_chat_of_the_old_one_go()
    {
        LoadSample();

        // A login without an account changes nothing.
        const int Nobody = 0, OtherAccount = 6;
        Tov_ChatSystem.Instance.SetMessageList(new Tov_Chat_Message());
        new Tov_NetUserCheck(setinfo: true).Result(1, Answer(new Tov_NetUserCheck.ResultInfo { user_key = Nobody }));
        Assert.Equal((OldAccount, 2, 1), (player.userKey, player.heroInven.Count, Tov_ChatSystem.Instance.messagesList.Count));

        new Tov_NetUserCheck(setinfo: true).Result(1, Answer(new Tov_NetUserCheck.ResultInfo { user_key = OtherAccount, nickname = "new" }));
        Assert.Equal((OtherAccount, "new"), (player.userKey, player.nickName));
        Assert.Equal((0, 0), (player.heroInven.Count, Tov_ChatSystem.Instance.messagesList.Count));
    }

    [Fact]
    public void An_answer_without_the_player_changes_nothing()
    {
        Errors.Expect("Hero 8888 stands in no table");
        Load(Sample());
        Assert.False(Load(new Tov_UserGame.ResultInfo { LastStageTid = 3 }));
        Assert.Equal((4000, 17), (player.gold, player.scenarioManager.CurOpenStage));
    }

    private static void LoadSample()
    {
        Errors.Expect("Hero 8888 stands in no table");
        Assert.True(Load(Sample()));
    }

    /// <summary>Lets the client read an account, and returns whether it has taken it over.</summary>
    private static bool Load(Tov_UserGame.ResultInfo account)
    {
        bool loaded = false;
        var request = new Tov_UserGame();
        request.ResultEvent(success => loaded = success);
        request.Result(1, Answer(account));
        return loaded;
    }

    private static string Answer(object data) => Wire.Write(new ReciveData { result = 1, data = data });

    private static UserGeneralSlotData Squad(int number, int power, int first = -1, int second = -1, int third = -1) =>
        new() { group_no = number, battle_point = power, slot_1 = first, slot_2 = second, slot_3 = third, slot_4 = -1, slot_5 = -1 };

    /// <summary>An account with some mistakes that must do no harm: a hero comes twice, and another one is in no table.</summary>
    private static Tov_UserGame.ResultInfo Sample() => new()
    {
        User = new()
        {
            nickname = "Mira",
            cash_count = 300,
            money_count = 4000,
            ticket_count = 7,
            ticket_current_time = "2026-05-01 10:03:00",
            tutorial = TutorialWord,
            friendship_max_count = 29,
            max_general_inven = 80,
            max_treasure_inven = 60,
            guild_money = 250,
        },
        UserCharacter = new()
        {
            lv = 7,
            general_compose_d_mileage = 1,
            general_compose_c_mileage = 2,
            general_compose_b_mileage = 3,
            general_compose_a_mileage = 4,
            guild_buff_tid = 3,
            fire_point = 1,
            water_point = 2,
            light_point = 3,
            dark_point = 4,
        },
        UserGeneral =
        [
            new() { general_key = 1001, user_general_idx = 11, user_general_lv = 10, user_general_skill_lv = 3 },

            // Whoever has a date of release is a prisoner, even if the date is empty.
            new() { general_key = 1002, user_general_idx = 12, user_general_lv = 1, prison_release_date = "" },
            new() { general_key = 1001, user_general_idx = 11, user_general_lv = 5 },
            new() { general_key = 8888, user_general_idx = 13, user_general_lv = 1 },
        ],
        UserItem = [new() { item_key = 101, item_count = 33 }],
        UserEquip = [new() { idx = 21, equip_tid = 501, option_basic = 1, is_slot = 11 }],
        UserGeneralSlot = [],
        guild = new() { name = "Lantern" },
        UserMissionDaily = [new() { idx = 1, count = 3 }, new() { idx = 2, count = 10, reward = 1 }],
        UserMissionWeekly = [new() { idx = 1, count = 3 }],
        UserMissionGuideContinue = new() { idx = 1, count = 6 },
        UserBattleRank = 12,
        UserLimitBattleRank = 13,
        LastStageTid = 17,
        LastNomalTopFloor = 4,
    };
}
