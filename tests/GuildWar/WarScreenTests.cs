/*
 * Checks the screens of the guild war: readying a squad in the hub, then sailing, attacking,
 * looking around and chatting on the map. A test opens a game through WarRun.AtSea, one of the two
 * helpers at the end or GameRun.Grown, and then alternates scripts of touches with changes made in
 * code. Change and ChangeWar alter the server alone, so the client learns of them only when the
 * map asks again or when the server refuses an order. Other tests write to the client's own copy,
 * reached through State, or call the map directly. Sail gives an order and Arrive waits for its
 * end, so Arrive has to follow a Sail that was accepted.
 */
using System.Numerics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Guilds;
using Xunit;

namespace Tests.GuildWar;

/// <summary>The war's hub and its sea, played by touch against the real server. <see cref="TourStep"/> explains the words of the scripts.</summary>
public sealed class WarScreenTests
{
    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>
    /// The war as the client knows it. It may lag behind the server, and some tests rely on that to
    /// have an order refused.
    /// </summary>
    private static Tov_GuildWarManager State => Player.guildWarManager;

    /// <summary>
    /// The squad begins with four heroes, so the first press on ok is refused and the second, with
    /// a fifth hero, is accepted. The announcement is closed at the first visit and must not come
    /// back at the second.
    /// </summary>
    [Fact]
    public async Task A_full_squad_makes_the_player_ready_and_the_announcement_comes_once()
    {
        await using GameRun game = WithFourHeroes();
        game.Play($"""
            {GuildRun.ToHub}
            tap warDoor
            wait Popup_GuildWarReady
            key back
            tap setSquad
            tap ok
            """);
        game.WaitFor("Fill all five hero slots first.");
        Assert.False(State.myInfo!.isReady);
        // Places count from 0, so 4 is the fifth one, which WithFourHeroes leaves empty. The squad
        // is filled in code, and the next press on ok submits it.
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
        // The two seconds at the end of the script give the announcement time to appear. Without
        // them its absence would prove nothing.
        Assert.Null(NodeFinder.Find(game.Stage, "Popup_GuildWarReady"));
        Assert.Equal((true, Player.level), (State.myInfo!.isReady, State.myInfo.level));
        Assert.NotEqual(0, State.ourGuild.battlePoint);
        game.AssertMatchesServer();
    }

    /// <summary>
    /// The first visit closes the announcement and loads the end of the phase, to which the clock
    /// then jumps.
    /// </summary>
    [Fact]
    public async Task Whoever_has_seen_the_first_phase_can_also_look_at_the_next_one()
    {
        await using GameRun game = WithFourHeroes();
        game.Play($"""
            {GuildRun.ToHub}
            tap warDoor
            wait Popup_GuildWarReady
            key back
            tap back
            gone busy
            """);
        game.Now = State.endTime;
        game.Play($"""
            {GuildRun.Settle}
            tap warDoor
            {GuildRun.Settle}
            """);
        // Both values count: the war must be in the state ready again, and the door must have led
        // into the war's menu instead of leaving the player outside.
        Assert.Equal((Tov_GuildWarManager.WarState.ready, Tov_MenuType.GuildWar), (State.warState, Tov_MainUI.Instance.curMenuType));
    }

    /// <summary>
    /// A tap on slot0 takes the first hero out. No ok is pressed, so closing the window has to be
    /// what stores the squad, by the button as well as by the key.
    /// </summary>
    [Theory]
    [InlineData("tap close")]
    [InlineData("key back")]
    public async Task Whichever_way_the_window_closes_the_squad_in_view_is_the_one_that_sails(string way)
    {
        await using GameRun game = WithFourHeroes();
        game.Play($"""
            {GuildRun.ToHub}
            tap warDoor
            wait Popup_GuildWarReady
            key back
            tap setSquad
            tap slot0
            {way}
            gone editor
            gone busy
            """);
        // A place without a hero holds no positive key, so the range accepts 0 and anything below
        // it.
        Assert.InRange(game.Read(static call => call.Get<SquadBook>().Of(SquadNumber.GuildWar)[0]), int.MinValue, 0);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task An_enemy_beside_the_ship_can_be_attacked_from_its_window()
    {
        await using GameRun game = WarRun.AtSea();
        Tov_WarMap map = game.Map();
        // In descending order true comes before false. The first enemy is therefore one that can
        // be attacked, and the last one is out of reach.
        Tov_GuildWarUser[] enemies = [.. State.enemyGuild.members.OrderByDescending(map.CanAttack)];
        // The window of an enemy out of reach opens as well, but has only ok and no button to
        // attack.
        map.mapUI.RequestUserInfo(enemies[^1]);
        game.Play("""
            wait Popup_GuildWarUserInfo/ok
            gone Popup_GuildWarUserInfo/attack
            tap ok
            """);

        // The enemy sails on while the player reads about it, and comes back.
        map.mapUI.RequestUserInfo(enemies[0]);
        game.Play("wait Popup_GuildWarUserInfo/attack");
        // The enemy takes the cell of the one out of reach while its window stays open. The button
        // was right when the window opened, so the refusal shows that the distance is checked
        // again at the press.
        int cell = enemies[0].cellIndex;
        enemies[0].cellIndex = enemies[^1].cellIndex;
        game.Play("""
            tap Popup_GuildWarUserInfo/attack
            wait "You can't attack that ship right now."
            """);
        enemies[0].cellIndex = cell;

        // After a move, the ship needs a moment.
        (State.myInfo!.state, State.myInfo.actionEndTime) = (Tov_GuildWarUser.WarState.move, game.Now.AddSeconds(4));
        // The move ends four seconds from now, so the press is answered with the time left. The
        // sleep in the script then uses up those seconds, and the next attack is allowed.
        map.mapUI.RequestUserInfo(enemies[0]);
        game.Play("""
            tap Popup_GuildWarUserInfo/attack
            wait "Ready in"
            sleep 4
            """);

        // The player was about to move when the enemy caught the eye.
        map.mapUI.OnBtnActionMove();
        game.Play("""
            tap Popup_GuildWarUserInfo/attack
            wait editor
            """);
        // An attack from the window has to end the move that was being planned, or its goals would
        // stay on the map.
        Assert.False(map.moveTiles.Node.IsActive);
        game.Play("""
            tap ok
            wait pause 30
            """);
        // The battle must be against the enemy of the window, although none was chosen on the map.
        Assert.Equal(enemies[0].userKey, State.battleEnemyInfo!.userKey);
    }

    [Fact]
    public async Task An_enemy_who_has_sailed_on_is_not_marked_any_more()
    {
        await using GameRun game = WarRun.AtSea();
        game.Play("""
            tap myShip
            tap attack
            tap takenCell
            wait fight
            """);

        // The map may have asked for news just before the player chose the enemy.
        Tov_WarMap map = game.Map();
        // Nothing has changed yet, so this first reset must keep the order. It shows that the
        // second one drops it because of the enemy's new place, and not because a reset drops
        // every order.
        map.ResetMyInfo();
        Assert.True(map.HasOrders);
        // Four rows farther on, the enemy is no longer beside the ship.
        map.TargetUser!.startCell += new Vector2(0, 4);
        map.ResetMyInfo();
        Assert.False(map.HasOrders);
    }

    [Fact]
    public async Task A_move_costs_fuel_and_leads_round_no_rocks()
    {
        // With the floating cards gone, none of them can lie on a cell that the script names.
        await using GameRun game = WarRun.AtSea(static (war, _, _) => war.floating.Clear());

        // The rocks to the south-west are no goal, and neither is the water behind them.
        game.Play("""
            tap myShip
            tap move
            wait cell+1+2
            gone cell-1+2
            gone cell-1+3
            key back
            """);
        // The names of cells count from the ship, first columns and then rows, with rows growing
        // to the south. So cell-1-3 lies one column to the west and three rows to the north, and a
        // ship in row 20 would arrive in row 17.
        float row = State.myInfo!.startCell.Y;
        Sail(game, "cell-1-3");
        Arrive(game);
        Assert.Equal(row - 3, State.myInfo.startCell.Y);

        // Three cells cost three of the ten units of fuel, since a diagonal step counts as one.
        Assert.Equal(10 - 3, State.fuelCount);
    }

    [Fact]
    public async Task An_open_hub_counts_down_to_the_end_of_the_phase_and_then_shows_the_next_one()
    {
        // AtSea would set the clock to the beginning of the war and open the map. This test needs
        // the hub at another time, so it only joins the war.
        await using GameRun game = GameRun.Grown(7, static call => call.JoinWar());
        // The phase ends two days after the season begins, and the clock starts two minutes before
        // that. Once some seconds have passed, less than two minutes remain and the hub shows 1m.
        // The jump of two minutes in the script then crosses the end while the hub is open.
        game.Now = WarClock.At(game.Now).SeasonBegins.AddDays(2).AddMinutes(-2);
        game.Play($"""
            {GuildRun.ToHub}
            wait closeResult
            sleep 1
            key back
            gone closeResult
            wait "Sailing home"
            wait "Time left 1m"
            clock +2m
            wait "Peace until"
            """);
    }

    [Fact]
    public async Task A_press_on_a_card_that_is_too_far_away_says_so_and_takes_the_goals_away()
    {
        // The cards all go to one cell, four columns east of the ship, so it doesn't matter which
        // of them the script presses. Three cells are within one move, as the goal cell-1-3 shows,
        // but four are too far.
        await using GameRun game = WarRun.AtSea(static (war, mine, _) =>
            war.floating.ForEach(card => (card.x, card.y) = (mine.cell.X + 4, mine.cell.Y)));
        game.Play("""
            tap myShip
            tap move
            sleep 1
            tap floatingCard
            wait "That's too far for one move."
            gone cell-1-3
            """);
    }

    /// <summary>The enemy beside the player's ship is far weaker, and without its heroes the player's squad is weaker still.</summary>
    [Fact]
    public async Task Before_an_attack_the_player_reads_how_it_may_end_and_what_it_brings()
    {
        // One of the enemy's five heroes has fallen. The ship brings 20 points and each of the
        // four others 10, which makes the 60 that both windows promise.
        await using GameRun game = WarRun.AtSea(static (_, _, enemy) => enemy.fallen = [2]);
        // The forecast is read in the enemy's window and again above the squad. Taking out all
        // five heroes there must turn it round at once, without a new visit.
        game.Play("""
            tap myShip
            tap attack
            tap takenCell
            tap inspect
            wait "You'll probably win. A victory brings at least 60 points."
            key back
            tap fight
            wait "A victory brings at least 60 points."
            wait "You'll probably win."
            tap slot0
            tap slot1
            tap slot2
            tap slot3
            tap slot4
            wait "You'll probably lose."
            """);
    }

    [Fact]
    public async Task Whoever_has_just_withstood_the_player_is_no_longer_called_weak()
    {
        // Only a line in the war's log is added, and both squads stay as strong as they were. The
        // milder forecast therefore comes from the lost battle. The line is written before the map
        // opens, so the client has it from the start.
        await using GameRun game = WarRun.AtSea(static (war, mine, enemy) => war.Note(Tov_GuildWarLog.ActionType.battle_lose, mine, mine.since, other: enemy));
        game.Play("""
            tap myShip
            tap attack
            tap takenCell
            tap inspect
            wait "It's hard to say who will win."
            """);
    }

    [Fact]
    public async Task Gems_buy_time_and_fuel_and_the_next_fuel_costs_more()
    {
        await using GameRun game = WarRun.AtSea(static (war, _, _) => war.floating.Clear());
        Sail(game, "cell-1-3");
        Arrive(game);
        int gems = Player.cash;
        // A price depends on how often that shortcut was bought before, and each of the two is
        // counted by itself. Both are bought for the first time here.
        int hurry = WarRun.Price(WarShortcut.Move, boughtBefore: 0), fuel = WarRun.Price(WarShortcut.Fuel, boughtBefore: 0);
        game.Play($"""
            tap hurry
            tap ask/ok
            gone hurry
            tap refuel
            expect ask/ok/price {fuel}
            tap ask/ok
            expect fuel 10/10
            """);
        // The sum shows that each purchase was charged once. The move had left 7 of 10 units, and
        // the fuel filled them up again.
        Assert.Equal(gems - hurry - fuel, Player.cash);

        // The fuel goes at the server only. The client still believes in a full tank and lets the
        // ship set sail, so it is the server that refuses.
        game.Change(static call => call.Get<Fuel>().Take(call.Get<Fuel>().Left(call), call));
        Sail(game, "cell+0+1");
        game.WaitFor("You don't have enough fuel to sail there.");
        // The refusal has also corrected the client, which now shows 0/10. One purchase lies
        // behind the player, so the second price applies.
        game.Play($"""
            expect fuel 0/10
            tap refuel
            expect ask/ok/price {WarRun.Price(WarShortcut.Fuel, boughtBefore: 1)}
            """);
    }

    [Fact]
    public async Task After_several_finds_client_and_server_agree_on_what_the_player_has()
    {
        // The client credits each find itself.
        await using GameRun game = WarRun.AtSea(static (war, _, _) => war.floating.Clear());
        // The ship goes one cell to the west and then back to the east, so after eight moves it
        // lies where it began and can't run into the edge of the sea.
        for (int move = 0; move < 8; move++)
        {
            game.Change(static call => call.Get<Fuel>().FillUp(call));
            Sail(game, move % 2 == 0 ? "cell-1+0" : "cell+1+0");
            Arrive(game);
            // After a move the ship has to wait, and hurry shows for as long as it does. The clock
            // skips that time, because the next order needs a ship that is ready.
            game.Now += TimeSpan.FromSeconds(10);
            game.Play("gone hurry");
        }

        game.AssertMatchesServer();
    }

    [Fact]
    public async Task The_message_about_a_move_that_has_found_nothing_goes_by_itself()
    {
        // With both numbers at 0 the move has found nothing. The end of the move is then called
        // directly, so no ship has to sail and no chance decides about a find.
        await using GameRun game = WarRun.AtSea();
        (State.warCardEventId, State.fieldEventId) = (0, 0);
        game.Map().mapUI.MyShipMoveEnd();
        game.Play("""
            wait Popup_GuildWarMoveEnd
            gone Popup_GuildWarMoveEnd
            # This key is too late for the message, and mustn't lead to the hub.
            key back
            sleep 2
            wait theirSea
            """);
    }

    [Theory]
    [InlineData("key back")]
    [InlineData("tap back")]
    public async Task Nobody_leaves_before_the_ship_has_arrived_and_its_find_is_told(string wayOut)
    {
        await using GameRun game = WarRun.AtSea(static (war, _, _) => war.floating.Clear());
        Sail(game, "cell-1-3");
        // Waiting for busy to go makes sure that the way out is tried while the ship sails, and
        // not while the order is still being sent.
        game.Play($"""
            gone busy
            {wayOut}
            """);
        // This is the actual check: it finds its ok and the hurry button only if the map is still
        // open.
        Arrive(game);
    }

    [Fact]
    public async Task The_back_key_does_not_lead_away_from_a_battle_that_has_begun()
    {
        await using GameRun game = WarRun.AtSea();
        game.Play(WarRun.ToSquad);
        // The button is pressed in code, and the game runs only until the scene changes. That way
        // the back key comes at the very beginning of the battle, which a script that waits for
        // the pause button would miss.
        game.Stage.Find<Tov_Popup_GuildWarSlot>()!.btnOk!.Press();
        game.Stage.RunUntil(() => game.Scene == Tov_GameManager.Scene.WarBattle);
        game.Stage.Input.PressBack();
        // Five seconds leave time for a way back to the map to show itself, if the key had started
        // one.
        game.Stage.RunSeconds(5);
        Assert.NotNull(game.Stage.Find<Tov_WarBattleUI>());
    }

    [Fact]
    public async Task Ships_name_their_captains_as_long_as_there_is_room()
    {
        await using GameRun game = WarRun.AtSea();
        // The weakest enemy is the one beside the player's ship, so its label is in view.
        Tov_GuildWarUser enemy = State.enemyGuild.members.MinBy(static member => member.battlePoint)!;
        // The label counts levels from one higher than the stored number, so a stored 6 is passed
        // on as 7. The inner quotes belong to the script, which needs them around a text with
        // spaces.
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
    public async Task A_ship_shows_that_its_heroes_have_grown_since_it_set_sail()
    {
        await using GameRun game = WarRun.AtSea();
        int before = State.myInfo!.battlePoint;
        // The heroes grow at the server only, so the client can know the new strength only from
        // the map's next request. How much they gain doesn't matter, and any rise passes.
        game.Change(static call => call.Get<HeroBook>().list.ForEach(static hero => hero.overpower++));
        game.Play(WarRun.MapIsRenewed);
        Assert.InRange(State.myInfo.battlePoint, before + 1, int.MaxValue);
    }

    [Fact]
    public async Task A_cell_on_which_another_ship_has_arrived_is_refused()
    {
        await using GameRun game = WarRun.AtSea();
        game.Play("""
            tap myShip
            tap move
            sleep 1
            tap cell+0+1
            """);
        // The enemy takes the very cell that the player has just chosen, one row to the south. The
        // client hasn't heard of it and still offers setSail, so the refusal has to come from the
        // server.
        game.ChangeWar(static (_, mine, enemy) => enemy.cell = mine.cell with { Y = mine.cell.Y + 1 });
        game.Play("tap setSail");
        game.WaitFor("Another ship is already there.");
    }

    [Fact]
    public async Task A_target_that_has_left_or_sunk_is_told_and_leaves_the_map_usable()
    {
        await using GameRun game = WarRun.AtSea();

        // The enemy sails away while the player reads the question.
        game.Play(WarRun.ToSquad);
        // Two rows away is out of reach. The squad's window is already open and knows only the old
        // place.
        game.ChangeWar(static (_, mine, enemy) => enemy.cell = mine.cell with { Y = mine.cell.Y + 2 });
        game.Play("tap ok");
        game.WaitFor("You can't attack that ship right now.");

        // It comes back, and another ship sinks it.
        game.ChangeWar(static (_, mine, enemy) => enemy.cell = mine.cell with { Y = mine.cell.Y + 1 });
        // The client must first hear that the enemy is back, or there would be no takenCell to
        // press.
        game.Play($"""
            {WarRun.MapIsRenewed}
            {WarRun.ToSquad}
            """);
        game.ChangeWar((_, _, enemy) => enemy.Sink(game.Now));
        game.Play("tap ok");
        game.WaitFor("That ship has already been sunk.");
        // After the next request the wreck no longer counts as an enemy to attack, and no other
        // one lies beside the ship.
        game.Play($"""
            {WarRun.MapIsRenewed}
            tap myShip
            tap attack
            """);
        game.WaitFor("No enemy is next to you. Sail up to one first!");

        // Only one of the two ranges shows at a time.
        game.Play("tap move");
        Assert.Equal((true, false), (game.Map().moveTiles.Node.IsActive, game.Map().attackTiles.Node.IsActive));
    }

    /// <summary>While the buttons for an order are open the map asks for no news, and catches up as soon as they close.</summary>
    [Fact]
    public async Task An_enemy_whom_an_ally_fights_is_refused_at_the_first_press()
    {
        await using GameRun game = WarRun.AtSea();
        // Opening the buttons first keeps the map from hearing about the change below.
        game.Play("tap myShip");
        game.ChangeWar((war, mine, enemy) =>
        {
            // The stop holds the enemy in its place for ten hours, far longer than the test takes.
            enemy.Stop(game.Now, minutes: 600);
            enemy.cell = mine.cell with { Y = mine.cell.Y + 1 };
            // A resident's ship is taken, since a real one could be the player's own.
            Ship ally = war.ours.ships.Find(static ship => !ship.IsReal)!;
            ally.Begin(Tov_GuildWarUser.WarState.battle, game.Now, TimeSpan.FromHours(1));
            ally.target = enemy.key;
        });
        // Six seconds would be enough for a request, but none is sent while the buttons are open.
        // Closing them starts one, for which half a second suffices. The script ends at takenCell
        // without pressing fight, so the refusal must come at the choice of the enemy.
        game.Play($"""
            {WarRun.MapIsRenewed}
            key back
            sleep 0.5
            tap myShip
            tap attack
            tap takenCell
            """);
        game.WaitFor("That ship is in another battle.");
    }

    [Fact]
    public async Task The_back_key_leads_from_the_enemys_view_to_the_own_one_and_then_to_the_hub()
    {
        await using GameRun game = WarRun.AtSea();
        // Each of the two buttons is named after the sea it leads to, so ourSea shows in the
        // enemy's view and theirSea in the own one. The first press of the key comes too early and
        // must change nothing. Near the end the key only closes the ship's buttons, and it takes
        // another press to leave for the hub.
        game.Play("""
            tap theirSea
            # There is nothing to go back from until the clouds have parted.
            key back
            wait ourSea
            gone clouds
            tap ourSea
            wait theirSea
            gone clouds
            tap theirSea
            wait ourSea
            gone clouds
            key back
            wait theirSea
            gone clouds
            tap myShip
            key back
            gone cancel
            key back
            wait warDoor 30
            """);
    }

    /// <summary>The label of a ship makes room for the one below it. Only the enemy's view shows the enemy's wrecks.</summary>
    [Fact]
    public async Task A_label_makes_room_for_the_ships_that_the_present_view_shows()
    {
        await using GameRun game = WarRun.AtSea();
        int above = 0;
        game.ChangeWar((war, _, enemy) =>
        {
            // The key is kept because the client has its own object for the same ship, which can
            // only be found by it.
            above = enemy.key;
            Ship wreck = war.theirs.ships.Find(ship => ship != enemy)!;
            wreck.Sink(game.Now);
            wreck.cell = enemy.cell with { Y = enemy.cell.Y + 1 };
        });
        game.Play(WarRun.MapIsRenewed);
        Tov_WarMap map = game.Map();
        // The wreck lies directly below, but the own view doesn't show it, so the label needs no
        // room.
        Assert.False(map.HasShipBelow(State.enemyGuild.members.Single(member => member.userKey == above)));
        game.Play("""
            tap theirSea
            wait ourSea
            gone clouds
            """);
        // The enemy's view is seen from the enemy's side, so there ourGuild is the enemy's guild.
        Assert.True(map.HasShipBelow(map.enemyField.ourGuild.members.Single(member => member.userKey == above)));
    }

    [Fact]
    public async Task The_view_goes_from_enemy_to_enemy_and_to_a_press_on_the_small_map()
    {
        await using GameRun game = WarRun.AtSea();
        Tov_WarMap map = game.Map();
        Vector2 View() => map.mapCamera.mapCamera.Node.Position;
        // Each tap leads to another enemy, and the second of waiting lets the view come to rest
        // before its distance from the player's ship is measured.
        float[] distances = [.. Enumerable.Range(0, 3).Select(_ =>
        {
            game.Play("""
                tap enemyShips
                sleep 1
                """);
            return Vector2.Distance(View(), map.shipCell.Position);
        })];
        Assert.Equal(1, distances[0], tolerance: 0.1);
        // The enemies come in order of distance. The second must be clearly farther away than the
        // neighbour, while the third may be as far as the second, with 0.1 allowed for inexact
        // positions. The distances are printed if this fails.
        Assert.True(distances[1] > distances[0] + 0.2f && distances[2] >= distances[1] - 0.1f, string.Join(' ', distances));

        // The middle of the small map is that of the sea, and a drag leads on.
        game.Play("""
            tap miniMap
            sleep 1
            """);
        Assert.InRange(View().Length(), 0, 0.5f);
        game.Play("""
            drag miniMap 36 36
            sleep 1
            """);
        // The drag starts in the middle of the small map, so the view ends at a distance from the
        // middle of the sea: 36 points on the small map are about 10 units in each direction.
        Assert.InRange(View().X, 9, 11);
        Assert.InRange(View().Y, 9, 11);
    }

    [Fact]
    public async Task Random_presses_on_the_sea_cause_no_fault()
    {
        await using GameRun game = WarRun.AtSea(static (_, mine, _) => mine.cards = [1]);
        // A fixed seed lets a fault be looked for again with the same choices.
        var player = new RandomPlayer(game, seed: 1, liking: "^WarMap");
        player.Play(minutes: 2);
        Assert.True(player.Findings.Faults.Count == 0, string.Join('\n', player.Findings.Faults));
        // A run that got nowhere would also find no faults, so it must at least have opened an
        // enemy's or ally's details.
        Assert.Contains(nameof(Tov_WarUserInfoUI), player.Reached);
    }

    [Fact]
    public async Task The_small_chat_shows_a_line_cut_to_its_width()
    {
        // The talk from before has arrived by now. Otherwise the player's line wouldn't stay in the small chat.
        await using GameRun game = AtSeaWithChat();
        game.Play("""
            tap chat
            tap chatInput
            type Everybody sail east, their best ship lies there without any escort
            tap sendChat
            """);
        Text[] lines = game.Map().mapUI.chatPanel.chatMessages;
        // The line is recognised by its beginning, since its end is what gets cut off.
        bool IsMine(Text line) => line.Value.StartsWith($"[{GrownAccount.UsualName}] Everybody", StringComparison.Ordinal);
        game.Stage.RunUntilReally(() => lines.Any(IsMine));
        // Single also fails if the line shows twice.
        Assert.EndsWith("…", lines.Single(IsMine).Value, StringComparison.Ordinal);
    }

    [Fact]
    public async Task News_of_the_war_lights_the_mark_of_the_chat_and_stays_out_of_the_small_one()
    {
        // With the residents' talk the server has read the war's log, so a new line of it is news.
        await using GameRun game = AtSeaWithChat();
        // Opening and closing the chat puts the mark out. The round is repeated until the mark
        // stays dark for a moment, so that the news below can be seen to light it.
        do
        {
            // The fleets fight on meanwhile, and any news lights the mark again.
            game.Play("""
                tap talk
                wait sendChat
                key back
                gone sendChat
                sleep 0.2
                """);
        }
        while (game.Stage.FindNode("chatMark") != null);

        game.ChangeWar((war, mine, enemy) => war.Note(Tov_GuildWarLog.ActionType.battle_win, mine, game.Now, other: enemy));
        // The line must have reached the client before the small chat is searched. Otherwise it
        // might be missing there only because it is late.
        game.Stage.RunUntilReally(static () =>
            Tov_ChatSystem.Instance.messagesList.Exists(static line => line.msg.StartsWith($"{GrownAccount.UsualName} beat", StringComparison.Ordinal)));
        game.Play("""
            wait chatMark
            tap toggleChat
            gone smallChat
            tap toggleMap
            gone miniMap
            """);
        Text[] lines = game.Map().mapUI.chatPanel.chatMessages;
        Assert.DoesNotContain(lines, static line => line.Value.Contains($"{GrownAccount.UsualName} beat", StringComparison.Ordinal));
    }

    /// <summary>Begins with a squad for the war that has four heroes, and an empty fifth place.</summary>
    private static GameRun WithFourHeroes() => GameRun.Grown(7, static call =>
    {
        call.JoinGuild();
        SquadBook squads = call.Get<SquadBook>();
        // The first four heroes of the campaign's squad are taken over, and 0 stands for the empty
        // fifth place.
        squads.Set(SquadNumber.GuildWar, [.. squads.Of(SquadNumber.Campaign1).Take(4), 0], call);
    });

    /// <summary>Opens the war's map as soon as the residents' talk has arrived.</summary>
    private static GameRun AtSeaWithChat()
    {
        GameRun game = WarRun.AtSea();
        game.Chat = true;
        // The chat is switched on only after the first way to the sea, so the game is loaded again
        // with it. That leads away from the map, which is why the way through the hub follows once
        // more, this time without the window that AtSea has already closed.
        game.Reload();
        game.Stage.RunUntilReally(static () => Tov_ChatSystem.Instance.messagesList.Exists(static line => Town.IsResident(line.user_key)));
        game.Play($"""
            {GuildRun.ToHub}
            tap warDoor
            wait WarMapUI 30
            """);
        return game;
    }

    /// <summary>
    /// Expects the map with no buttons open, and a cell named by its distance from the ship. It
    /// returns right after the last press without waiting for an answer, so it also serves for
    /// moves that are refused.
    /// </summary>
    private static void Sail(GameRun game, string cell) => game.Play($"""
        tap myShip
        tap move
        sleep 1
        tap {cell}
        tap setSail
        """);

    /// <summary>Waits for the end of a move, and closes the message about what the ship has found.</summary>
    private static void Arrive(GameRun game) => game.Play("""
        wait ok
        tap ok
        wait hurry
        """);
}
