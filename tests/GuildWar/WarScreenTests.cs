using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

// The server has a request handler of the same name.
using WarShortcut = Hollin.TovRPG.WarShortcut;

namespace Tests.GuildWar;

/// <summary>The war's screens, played by touch against the real server. <see cref="TourStep"/> explains the words of the scripts.</summary>
public sealed class WarScreenTests
{
    /// <summary>Waits until the map has asked the server again, which it does every five seconds.</summary>
    private const string MapIsRenewed = "sleep 6";

    private const string ShipIsRepaired = "Your ship is repaired";

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_GuildWarManager State => Player.guildWarManager;

    [Fact]
    public async Task A_full_squad_makes_the_player_ready_and_the_announcement_comes_once()
    {
        // The squad for the war has four heroes, and its fifth place is empty.
        await using var game = GameRun.Grown(7, static call =>
        {
            call.JoinGuild();
            SquadBook squads = call.Get<SquadBook>();
            squads.Set(SquadNumber.GuildWar, [.. squads.Of(SquadNumber.Campaign1).Take(4), 0], call);
        });
        game.Play($"""
            {WarRun.ToHub}
            tap warDoor
            wait Popup_GuildWarReady
            key back
            tap setSquad
            tap ok
            """);
        game.WaitFor("Fill all five hero slots first.");
        Assert.False(State.myInfo!.isReady);

        game.Play("""
            tap slot0
            tap close
            gone editor
            """);
        game.AssertMatchesServer();

        game.Play("""
            tap setSquad
            wait editor
            """);
        PlayerSquad.War.Set(4, PlayerSquad.Campaign(0).Keys[4]);
        game.Play("""
            tap ok
            gone busy
            tap member
            wait Popup_GuildWarUserInfo
            tap ok
            tap back
            gone busy
            tap warDoor
            wait setSquad
            sleep 2
            """);
        Assert.Null(NodeFinder.Find(game.Stage, "Popup_GuildWarReady"));
        Assert.Equal((true, Player.level), (State.myInfo!.isReady, State.myInfo.level));
        Assert.NotEqual(0, State.ourGuild.battlePoint);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Moves_cost_fuel_and_bring_finds_and_gems_buy_time_and_fuel()
    {
        await using GameRun game = WarRun.AtSea(static (war, _, _) => war.floating.Clear());
        void Sail(string cell) => game.Play($"""
            tap myShip
            tap move
            sleep 1
            tap {cell}
            tap setSail
            """);
        void Arrive() => game.Play("""
            wait ok
            tap ok
            wait hurry
            """);

        // The rocks to the south-west are no goal, and neither is the water behind them.
        game.Play("""
            tap myShip
            tap move
            wait cell+1+2
            gone cell-1+2
            gone cell-1+3
            key back
            """);
        float row = State.myInfo!.startCell.Y;
        Sail("cell-1-3");
        Arrive();
        Assert.Equal(row - 3, State.myInfo.startCell.Y);

        // The move has cost four of the ten units of fuel, and one or two may have come back since.
        Assert.InRange(State.fuelCount, 6, 8);
        int gems = Player.cash;
        int hurry = Price(WarShortcut.Move, boughtBefore: 0), fuel = Price(WarShortcut.Fuel, boughtBefore: 0);
        game.Play($"""
            tap hurry
            tap ask/ok
            gone hurry
            tap refuel
            expect ask/ok/price {fuel}
            tap ask/ok
            expect fuel 10/10
            """);
        Assert.Equal(gems - hurry - fuel, Player.cash);

        // The client credits each find itself, so several moves must leave it with what the server has.
        for (int move = 0; move < 8; move++)
        {
            game.Change(static call => call.Get<Fuel>().FillUp(call));
            Sail(move % 2 == 0 ? "cell+1+0" : "cell-1+0");
            Arrive();
            game.Now += TimeSpan.FromSeconds(10);
            game.Play("gone hurry");
        }

        game.AssertMatchesServer();
        game.Change(static call => call.Get<Fuel>().Take(call.Get<Fuel>().Now(call), call));
        Sail("cell+0+1");
        game.WaitFor("Not enough fuel. Pick a closer spot.");
        game.Play($"""
            expect fuel 0/10
            tap refuel
            expect ask/ok/price {Price(WarShortcut.Fuel, boughtBefore: 1)}
            """);
    }

    [Fact]
    public async Task Ships_name_their_captains_as_long_as_there_is_room()
    {
        await using GameRun game = WarRun.AtSea();
        Tov_GuildWarUser enemy = State.enemyGuild.members.MinBy(static member => member.battlePoint)!;
        string name = $"\"{enemy.name} {Format.Level(enemy.level + 1)}\"";
        game.Play($"wait {name}");

        // From farther away there is only room for the captain's power.
        game.Stage.Input.Wheel(-3);
        game.Play($"""
            gone {name}
            wait "{Format.Number(enemy.battlePoint)}"
            """);
    }

    [Fact]
    public async Task A_target_that_has_left_or_sunk_and_a_taken_cell_leave_the_map_usable()
    {
        await using GameRun game = WarRun.AtSea();

        // Another ship arrives on the cell that the player has chosen.
        game.Play("""
            tap myShip
            tap move
            sleep 1
            tap cell+0+1
            """);
        game.ChangeWar(static (_, mine, enemy) => enemy.cell = mine.cell with { Y = mine.cell.Y + 1 });
        game.Play("tap setSail");
        game.WaitFor("Another ship is already there.");

        // The enemy sails away while the player reads the question.
        game.Play($"""
            {MapIsRenewed}
            {WarRun.ToSquad}
            """);
        game.ChangeWar(static (_, mine, enemy) => enemy.cell = mine.cell with { Y = mine.cell.Y + 2 });
        game.Play("tap ok");
        game.WaitFor("That ship is out of range now.");

        // It comes back, and another ship sinks it.
        game.ChangeWar(static (_, mine, enemy) => enemy.cell = mine.cell with { Y = mine.cell.Y + 1 });
        game.Play($"""
            {MapIsRenewed}
            {WarRun.ToSquad}
            """);
        game.ChangeWar((_, _, enemy) => enemy.Sink(game.Now));
        game.Play("tap ok");
        game.WaitFor("That ship has already been sunk.");
        game.Play($"""
            {MapIsRenewed}
            tap myShip
            tap attack
            """);
        game.WaitFor("No enemy is next to you. Sail up to one first!");
        game.Play("""
            tap theirSea
            wait ourSea
            gone clouds
            tap ourSea
            wait theirSea
            gone clouds
            tap myShip
            key back
            gone cancel
            key back
            wait warDoor 30
            """);
    }

    [Fact]
    public async Task Survivors_fight_stronger_after_a_defeat_and_cards_strengthen_the_player()
    {
        // Two of the enemy's five heroes have fallen before.
        async Task<(float Own, float EnemyAttack, float EnemyHealth)> Fight(int defeats, params int[] cards)
        {
            await using GameRun game = WarRun.AtSea((_, mine, enemy) => (mine.cards, enemy.defeats, enemy.fallen) = ([.. cards], defeats, [2, 4]));
            game.Play($"""
                {WarRun.ToSquad}
                tap ok
                wait pause 30
                """);
            Tov_Soldier_Hero[] Side(string group) =>
                [.. Tov_UnitManager.Instance.unitGroup[group].Select(static unit => unit.Get<Tov_Soldier_Hero>()!)];
            Assert.Equal(3, Side("P_Enemy").Length);
            return (Side("P_Player")[0].originalStatus.attack, Side("P_Enemy")[0].originalStatus.attack, Side("P_Enemy")[0].originalStatus.health);
        }

        (float own, float attack, float health) = await Fight(defeats: 0);
        (float ownWithCard, float attackLater, float healthLater) = await Fight(defeats: 1, cards: 1);

        // The card adds 15 per cent to the attack. A defeat makes the enemy's attack 8 per cent stronger and its health 15 per cent. Equipment adds
        // fixed amounts, so the whole grows by a little less.
        Assert.InRange(ownWithCard / own, 1.07f, 1.151f);
        Assert.InRange(attackLater / attack, 1.04f, 1.081f);
        Assert.InRange(healthLater / health, 1.07f, 1.151f);
    }

    [Fact]
    public async Task Giving_up_sinks_the_ship_until_it_is_repaired_and_the_device_reminds_of_that()
    {
        await using GameRun game = WarRun.AtSea();
        bool HasReminder() => game.Stage.Device.Alarms.All.Any(static alarm => alarm.Title == ShipIsRepaired);
        game.Play($"""
            {WarRun.ToSquad}
            tap ok
            wait pause 30
            sleep 4
            tap pause
            tap leave
            tap ok
            wait sunk 30
            """);
        Assert.True(HasReminder());
        game.Play("""
            tap remindMe
            gone pushOn
            """);
        Assert.False(HasReminder());

        int gems = Player.cash;
        int repair = Price(WarShortcut.Repair, boughtBefore: 0);
        game.Play($"""
            tap remindMe
            wait pushOn
            tap repairNow
            expect ask/ok/price {repair}
            tap ask/ok
            gone sunk
            sleep 1
            tap myShip
            wait move
            """);
        Assert.False(HasReminder());
        Assert.Equal(gems - repair, Player.cash);
        game.AssertMatchesServer();
    }

    /// <summary>A repair takes an hour, and the war ends after 24.</summary>
    [Theory]
    [InlineData(22.5, true)]
    [InlineData(23.5, false)]
    public async Task The_reminder_rings_in_the_hub_unless_the_war_ends_before_the_repair(double sunkAfterHours, bool rings)
    {
        await using GameRun game = WarRun.AtSea();
        List<string> rung = [];
        game.Stage.Device.Alarms.Rang += alarm => rung.Add(alarm.Title);
        game.Now += TimeSpan.FromHours(sunkAfterHours);
        game.ChangeWar((_, mine, _) => mine.Sink(game.Now));
        game.Play("""
            wait sunk
            tap back
            wait warDoor 30
            """);
        game.Now += TimeSpan.FromHours(1);
        game.Stage.RunUntilReally(() => game.Stage.Device.Alarms.All.All(alarm => alarm.Time > game.Now));
        Assert.Equal(rings, rung.Contains(ShipIsRepaired));
    }

    [Fact]
    public async Task A_battle_that_outlasts_the_war_counts_and_leads_to_the_result_which_shows_once()
    {
        await using GameRun game = WarRun.AtSea(static (_, mine, enemy) => (mine.streak, enemy.fallen) = (1, [1, 2, 3]));

        // A war lasts for a day, and the last battle begins five minutes before its end.
        game.Now += TimeSpan.FromHours(24) - TimeSpan.FromMinutes(5);

        // Whatever has happened in the meantime, the enemy lies beside the player with two heroes left.
        game.ChangeWar((_, _, enemy) => (enemy.state, enemy.fallen, enemy.defeats) = (Tov_GuildWarUser.WarState.stand, [1, 2, 3], 0));
        game.ChangeWar(static (_, mine, enemy) => enemy.cell = mine.cell with { X = mine.cell.X + 1 });
        game.Play($"""
            {MapIsRenewed}
            {WarRun.ToSquad}
            tap ok
            wait pause 30
            """);
        game.Now += TimeSpan.FromMinutes(10);
        game.Play("sleep 2");
        Tov_Soldier[] defenders = Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy);
        Array.ForEach(defenders, static unit => unit.GetDamage(1e9f));

        // The ship brings 20 points, and each of its heroes 10. It is the second victory in a row.
        game.Play($"""
            wait won/exit 180
            expect won/change +{20 + (10 * defenders.Length)}
            expect bonusScore +5
            tap won/exit
            wait closeResult 60
            wait reward0
            key back
            gone closeResult
            wait warDoor
            sleep 1
            """);
        game.Reload();
        game.Play($"""
            {WarRun.ToHub}
            sleep 1
            """);
        Assert.Null(NodeFinder.Find(game.Stage, "closeResult"));
    }

    [Fact]
    public async Task A_player_whose_computer_slept_reads_that_the_battle_is_lost_and_later_that_the_war_is_over()
    {
        await using GameRun game = WarRun.AtSea();
        game.Play($"""
            {WarRun.ToSquad}
            tap ok
            wait pause 30
            sleep 3
            clock +2h
            tap pause
            tap leave
            tap ok
            wait "more than an hour"
            tap ok
            wait WarMapUI 30
            sleep 1
            """);
        Tov_GuildWarUser enemy = Tov_UserInfo.Instance.guildWarManager.enemyGuild.members[0];
        game.Now += TimeSpan.FromDays(7);

        // The next war's fleet might hire the same resident, so the enemy gets a key that nobody has.
        enemy.userKey = int.MaxValue;
        game.Map().mapUI.RequestUserInfo(enemy);
        game.WaitFor("The war is over. Let's see how it ended!");
    }

    [Fact]
    public async Task Random_presses_on_the_sea_cause_no_fault()
    {
        await using GameRun game = WarRun.AtSea(static (_, mine, _) => mine.cards = [1]);
        var player = new RandomPlayer(game, seed: 1, liking: "^WarMap");
        player.Play(minutes: 2);
        Assert.True(player.Findings.Faults.Count == 0, string.Join('\n', player.Findings.Faults));
        Assert.Contains(nameof(Tov_WarUserInfoUI), player.Reached);
    }

    [Fact]
    public async Task The_small_chat_shows_a_line_cut_to_its_width_and_news_of_the_war_lights_the_mark()
    {
        await using GameRun game = WarRun.AtSea();
        game.Chat = true;
        game.Reload();

        // The talk from before has to arrive first. Otherwise the player's line doesn't stay in the small chat.
        game.Stage.RunUntilReally(static () => Tov_ChatSystem.Instance.Messages.Exists(static line => Town.IsResident(line.user_key)));
        game.Play($"""
            {WarRun.ToHub}
            tap warDoor
            wait WarMapUI 30
            tap chat
            tap chatInput
            type Everybody sail east, their best ship lies there without any escort
            tap sendChat
            """);
        Text[] lines = game.Map().mapUI.chatPanel.chatMessages;
        bool IsMine(Text line) => line.Value.StartsWith("[Sorrel7] Everybody", StringComparison.Ordinal);
        game.Stage.RunUntilReally(() => lines.Any(IsMine));
        Assert.EndsWith("…", lines.Single(IsMine).Value, StringComparison.Ordinal);
        game.Play("""
            key back
            gone sendChat
            """);

        // With the residents' talk the server has read the war's log, so a new line of it is news.
        do
        {
            // The fleets fight on meanwhile, and any news lights the mark again.
            game.Play("""
                tap chat
                wait sendChat
                key back
                gone sendChat
                sleep 0.2
                """);
        }
        while (game.Stage.FindNode("chatMark") != null);

        game.ChangeWar((war, mine, enemy) => war.Note(Tov_GuildWarLog.ActionType.battle_win, mine, game.Now, other: enemy));
        game.Stage.RunUntilReally(static () =>
            Tov_ChatSystem.Instance.Messages.Exists(static line => line.msg.StartsWith("Sorrel7 beat", StringComparison.Ordinal)));
        game.Play("""
            wait chatMark
            tap toggleChat
            gone smallChat
            tap toggleMap
            gone miniMap
            """);
        Assert.DoesNotContain(lines, static line => line.Value.Contains("Sorrel7 beat", StringComparison.Ordinal));
    }

    /// <summary>The price in gems of a shortcut that was bought so many times before.</summary>
    private static int Price(WarShortcut kind, int boughtBefore) => Tov_Data.Instance.GetWarReduceItemData((int)kind, boughtBefore)!.value;
}
