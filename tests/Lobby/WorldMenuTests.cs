using System.Text.Json;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class WorldMenuTests : IDisposable
{
    /// <summary>The player's tickets for the modes. The arena is closed, and the guild's raid is open.</summary>
    private const string BetweenSeasons = """{"pvp": 3, "pvp_rank": 12, "pvp_open": 0, "raid": 2, "raid_open": 1}""";

    private const string Done = """{"result": 1, "data": {} }""";

    private readonly LobbyStage lobby;

    /// <summary>The number of cleared stages that the server tells, or null if it refuses to tell.</summary>
    private int? stages = 0;

    private string tickets = "{}";
    private string arena = Done;

    public WorldMenuTests() => lobby = new LobbyStage(answer: (page, _) => page switch
    {
        "user/stage/list" when stages == null => """{"result": -4}""",
        "user/stage/list" => Answer(new
        {
            last_stage_tid = stages,
            stage_list = Enumerable.Range(1, stages.Value).Select(static id => new { stage_tid = id, clear_star = 3 }),
        }),
        "user/ticket/total" => $$"""{"result": 1, "data": {{tickets}}}""",
        "user/pvp/info" => arena,
        "user/auth" => """{"result": 1, "data": {"auth_result": true}}""",
        _ => Done,
    });

    private Tov_WorldMenuUI World => (Tov_WorldMenuUI)lobby.UI.menus[Tov_MenuType.World];

    /// <summary>The texts of the padlocks that show.</summary>
    private string[] Locked
    {
        get
        {
            Node[] locks = [World.exploreButtonLock, World.weekButtonLock, World.guildButtonLock, World.pvpButtonLock, World.towerButtonLock];
            return [.. locks.Where(static node => node.ActiveSelf).Select(NodeFinder.TextOf)];
        }
    }

    public void Dispose() => lobby.Dispose();

    [Theory]
    [InlineData(UnlockStage.Exploration - 1, 5, null, Label = "nothing is open")]
    [InlineData(UnlockStage.Exploration, 4, "Expeditions unlocked!", Label = "the first mode opens")]
    [InlineData(UnlockStage.Tower - 1, 1, "Arena unlocked!", Label = "only the last one is locked")]
    [InlineData(UnlockStage.Tower, 0, "Tower unlocked!", Label = "all are open")]
    public void The_campaign_opens_places_and_the_latest_is_told_once(int cleared, int locks, string? news)
    {
        Open(cleared);
        Assert.Equal(locks, Locked.Length);
        Assert.Equal(locks > 0, Locked.Contains($"Clear stage {UnlockStage.Tower}"));
        WaitForNews();
        Assert.Equal(news == null ? null : "Something new " + news, lobby.ReadPopups().SingleOrDefault()?.Split(" Later ")[0]);

        // The next visit doesn't tell it again.
        lobby.Messages.BackKey();
        Open(cleared);
        WaitForNews();
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void Who_has_found_a_new_mode_already_is_not_told_of_it()
    {
        lobby.AddMenu(Tov_MenuType.Exploration);
        Open(UnlockStage.Exploration);
        World.OnBtnExploration();
        WaitForNews();
        Assert.Equal(Tov_MenuType.Exploration, lobby.UI.curMenuType);
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void The_choice_of_towers_is_no_place_for_news_of_the_tower()
    {
        Open(UnlockStage.Tower);
        World.OnBtnTower();
        WaitForNews();
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void A_mode_that_the_player_knows_from_another_computer_is_no_news()
    {
        lobby.Player.tutorialLevel |= (int)TutorialType.Tower_End;
        Open(UnlockStage.Tower);
        WaitForNews();
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void News_that_had_no_time_to_come_wait_for_the_next_visit()
    {
        // The last battle has brought a level and a mode, which the map wants to tell.
        const int Untold = 1, Unannounced = 0;
        Preferences seen = lobby.Stage.Preferences;
        seen.Set(PreferenceKey.LevelGained, Untold);
        Open(UnlockStage.Arena);

        // The player leaves the main scene before that. If it is to close the game, the preferences are stored at once.
        World.Node.Destroy();
        lobby.UI.Node.Destroy();
        Assert.Equal(Untold, seen.GetInt(PreferenceKey.LevelGained));
        Assert.Equal(Unannounced, seen.GetInt(UnlockStage.AnnouncedKey(UnlockStage.Arena)));

        // The old map tells nothing any more, even if the main scene is soon back.
        Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "MenuUI")!.Get<Tov_MainUI>()!.Init();
        WaitForNews();
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void A_new_level_is_told_once_the_hand_rests()
    {
        lobby.Stage.Preferences.Set(PreferenceKey.LevelGained, 1);
        Open(3);
        for (int second = 0; second < 10; second++)
        {
            lobby.Stage.Input.PointerMove(new(second, 0));
            lobby.Stage.RunSeconds(1);
        }

        Assert.Empty(lobby.ReadPopups());

        // Somebody who types in the chat doesn't touch the mouse. The window would take the rest of the line.
        lobby.UI.OnChatPanel();
        lobby.Stage.RunSeconds(10);
        Assert.Empty(lobby.ReadPopups());
        lobby.UI.ChatPanelUI.Close();
        WaitForNews();
        Assert.Single(lobby.ReadPopups());
    }

    [Fact]
    public void A_new_level_is_told_before_the_popup_that_leads_to_a_new_mode()
    {
        lobby.Stage.Preferences.Set(PreferenceKey.LevelGained, 1);
        Open(UnlockStage.Arena);
        WaitForNews();
        Assert.DoesNotContain("Something new", Assert.Single(lobby.ReadPopups()));
        lobby.Messages.BackKey();

        // The second window doesn't keep the player waiting once more.
        lobby.Stage.RunSeconds(1);
        Assert.Contains("Something new", Assert.Single(lobby.ReadPopups()));
    }

    [Fact]
    public async Task A_new_land_is_celebrated_before_the_mode_that_it_unlocks_is_told()
    {
        await using GameRun game = GameRun.Grown(0, static call => call.Get<CampaignBook>().stars = [.. Enumerable.Repeat(3, UnlockStage.Exploration)]);
        game.Stage.Preferences.Set(PreferenceKey.ChapterCleared, 1);
        game.Stage.Preferences.Set(UnlockStage.AnnouncedKey(UnlockStage.Exploration), 0);
        game.Play("""
            tap world
            tap campaign
            wait "Land 2 is open!" 10
            sleep 3
            gone "Expeditions unlocked!"
            key enter
            wait "Expeditions unlocked!"
            # This window has come by itself, so Enter only closes it.
            key enter
            gone "Expeditions unlocked!"
            wait strip
            """);
        Assert.Equal(Tov_MenuType.ScenarioMap, Tov_MainUI.Instance.curMenuType);
    }

    [Theory]
    [InlineData(UnlockStage.Exploration, "Expeditions unlocked!", "lands")]
    [InlineData(UnlockStage.Guild, "Guild unlocked!", "hallDoor")]
    public async Task The_news_of_a_mode_leads_there_from_the_campaign_too(int stages, string news, string arrival)
    {
        await using GameRun game = GameRun.Grown(0, call => call.Get<CampaignBook>().stars = [.. Enumerable.Repeat(3, stages)]);
        game.Stage.Preferences.Set(UnlockStage.AnnouncedKey(stages), 0);
        game.Play($"""
            tap world
            tap campaign
            wait "{news}" 15
            sleep 1
            tap Popup_OpenContents/ok
            wait {arrival} 10
            """);
        Assert.NotEqual(Tov_MenuType.ScenarioMap, Tov_MainUI.Instance.curMenuType);
    }

    [Fact]
    public void A_locked_arena_says_which_stage_unlocks_it_even_without_a_connection()
    {
        Open(UnlockStage.Arena - 1);
        lobby.Stage.Device.Network = static () => Reach.None;
        World.OnBtnPvp();
        Assert.Equal($"Clear stage {UnlockStage.Arena} to unlock this.", Toast());
    }

    [Fact]
    public void Between_two_seasons_the_arena_is_closed()
    {
        tickets = BetweenSeasons;
        Open(UnlockStage.Arena);
        Assert.True(lobby.Stage.RunUntil(() => World.pvpAdjust.ActiveSelf));
        Assert.Equal(("3", "No. 12"), (World.pvpTicketCount.Value, World.pvpRankNum.Value));
        Assert.False(World.guildTicket.ActiveSelf);
        World.OnBtnPvp();
        Assert.StartsWith("Setting up the next season", Toast());
    }

    [Fact]
    public void A_player_who_comes_back_from_the_last_match_of_a_season_is_told_so_once()
    {
        tickets = BetweenSeasons;
        arena = $$"""{"result": {{Tov_NetErrorCode.PVP_SEASON_END}}, "data": {} }""";
        Open(UnlockStage.Arena);
        Assert.True(lobby.Stage.RunUntil(() => World.pvpAdjust.ActiveSelf));

        // The way back leads through the world to the arena, and the player presses its button too.
        Open(UnlockStage.Arena, Tov_MenuType.Pvp);
        World.OnBtnEnterPvpMode2();
        Assert.True(lobby.Stage.RunUntil(() => lobby.ReadPopups().Length > 0));
        Assert.StartsWith("This season is over", lobby.ReadPopups()[0]);
        Assert.Single(lobby.Asked, static request => request.Path == "user/pvp/info");
        Assert.False(lobby.UI.indicatorShow);
    }

    [Fact]
    public void The_arena_opens_when_the_server_has_told_its_season()
    {
        TestMenu menu = lobby.AddMenu(Tov_MenuType.Pvp);
        Open(UnlockStage.Arena);
        World.OnBtnEnterPvpMode2();
        lobby.Stage.RunSeconds(3);
        Assert.Equal([0], menu.Opened);
    }

    [Fact]
    public void A_battle_comes_back_to_the_menu_of_its_mode_also_when_the_list_fails()
    {
        Errors.Expect("Tov_NetStageList Error -4");
        TestMenu dungeon = lobby.AddMenu(Tov_MenuType.WeekDungeon);
        stages = null;
        lobby.UI.SetMenu(Tov_MenuType.World, (int)Tov_MenuType.WeekDungeon);
        Assert.True(lobby.Stage.RunUntil(() => dungeon.Opened.Count > 0));
    }

    [Theory]
    [InlineData(Tov_MenuType.Lobby, Label = "at once")]
    [InlineData(Tov_MenuType.Hero, Label = "while the curtain falls")]
    public void Who_leaves_the_map_before_it_leads_on_stays_where_they_went(Tov_MenuType goal)
    {
        TestMenu dungeon = lobby.AddMenu(Tov_MenuType.WeekDungeon);
        WaitForAnswers();
        lobby.UI.SetMenu(Tov_MenuType.World, (int)Tov_MenuType.WeekDungeon);
        lobby.UI.ChangeMenu(goal);
        WaitForAnswers();
        lobby.Stage.RunSeconds(2);
        Assert.Empty(dungeon.Opened);
        Assert.Equal(goal, lobby.UI.curMenuType);

        void WaitForAnswers() => Assert.True(lobby.Stage.RunUntil(static () => Tov_Network.Instance.openRequests.Count == 0));
    }

    /// <summary>Heroes bear the mark of the raid's squad even after the player has left the guild.</summary>
    [Theory]
    [InlineData(true, "startRaid")]
    [InlineData(false, "hallDoor")]
    public async Task The_mark_of_the_raid_leads_members_there_and_others_to_the_guild_hub(bool isMember, string arrival)
    {
        await using GameRun game = GameRun.Grown(30, call =>
        {
            Guild guild = call.JoinGuild();
            if (!isMember)
            {
                GuildHall.UpToDate(call).Remove(guild, guild.Require(call.UserKey), call);
            }
        });
        game.Play($"""
            tap heroes
            wait heroList
            tap markModes
            tap raid
            wait {arrival} 10
            sleep 3
            wait {arrival}
            """);
        Assert.False(Tov_MessageManager.Instance.IsPopupOpen);

        // On the next way into the world, its map shows as a whole again.
        game.Play("""
            tap back
            sleep 0.6
            gone toWorld
            tap home
            tap world
            sleep 0.6
            gone toWorld
            gone hallDoor 0.1
            tap setOff
            """);
    }

    private static string Answer(object data) => JsonSerializer.Serialize(new { result = 1, data });

    private string Toast() => NodeFinder.TextOf(lobby.Messages.toastList[^1]);

    /// <summary>The map tells its news once it has been open for five seconds, and the player's hand has rested for the last three.</summary>
    private void WaitForNews() => lobby.Stage.RunSeconds(5.5f);

    /// <summary>Opens the world for a player who has cleared so many stages.</summary>
    /// <param name="cleared">The number of stages.</param>
    /// <param name="deep">The menu to which the world leads on.</param>
    private void Open(int cleared, Tov_MenuType deep = Tov_MenuType.None)
    {
        stages = cleared;

        // A number that no answer brings, so that the wait below is for the new one.
        lobby.Player.scenarioManager.scenarioInfos.openStage = -1;
        lobby.UI.SetMenu(Tov_MenuType.World, (int)deep);
        Assert.True(lobby.Stage.RunUntil(() => lobby.Player.scenarioManager.CurOpenStage == cleared));
    }
}
