/*
 * Plays guild wars against a test server whose clock the tests set by hand. A test moves
 * server.Now to a moment of the war, acts through WarPlayer or server.Ask as a client would, and
 * checks the answers. Where a situation is hard to reach by requests, server.Touch reads or
 * changes the server's own records instead. The server catches up on the war when it is asked, so
 * many tests look at the map or bring the war office up to date before they compare anything.
 * xUnit makes a new instance for each test case, so the clock, the server and the player are not
 * shared between tests.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;
using Field = Hollin.TovRPG.Tov_NetGuildWarFieldInfo.ResultInfo;

namespace Tests.GuildWar;

/// <summary>The war on the server alone, for a player in a guild of residents.</summary>
public sealed class WarServerTests : IDisposable
{
    /// <summary>
    /// Answers carry a ship's state as a number, so the enum value is cast once here to be compared
    /// with action_state. It is not WarRequests.Sunk, which is the error code for an attack on a
    /// sunken ship.
    /// </summary>
    private const int Sunk = (int)Tov_GuildWarUser.WarState.dead;

    /// <summary>The time at which the ships of the week's first war set sail. The war ends a day later, and the next one sails on Thursday.</summary>
    private static readonly DateTime Monday = new(2026, 5, 4, 14, 0, 0);

    private readonly TestServer server = new(withContent: true);
    private readonly WarPlayer player;

    /// <summary>
    /// The clock is set before the account is made, so the player is in a guild by 09:00 on Monday,
    /// when the fleets still wait. A test that needs ships at sea has to move the clock to Monday
    /// or later itself.
    /// </summary>
    public WarServerTests()
    {
        server.Now = Monday.AddHours(-5);
        player = new WarPlayer(server, GrownAccount.UsualName);
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void Before_the_ships_set_sail_the_enemy_is_known_and_the_sea_is_closed()
    {
        Tov_NetGuildWarMatchInfo.ResultInfo standby = server.Ask(new Tov_NetGuildWarMatchInfo(), player.Key).Answer;
        // The property pattern also fails if the match is null, so no separate check is needed.
        // The message shows the whole answer as it goes over the wire.
        Assert.True(standby is { match: { my_bp: > 0, enemy_bp: > 0, enemy_name.Length: > 0 }, enemy_cnt: > 0 }, Wire.Write(standby));
        Assert.Equal(Tov_NetErrorCode.PVP_SEASON_END, server.Ask(new Tov_NetGuildWarFieldInfo(), player.Key).Result);
    }

    [Fact]
    public void A_move_reaches_three_cells_and_ends_neither_on_land_nor_on_a_ship()
    {
        server.Now = Monday;
        // The ship's place is read once, before the first order. Refused moves leave the ship
        // where it is, so the targets below can be reckoned from this one place.
        Tov_NetGuildWarFieldInfo.PlayerData ship = player.Ship, mate = player.Look().player_list[1];

        // Both lie within three cells of the ship.
        (int X, int Y) isle = (20, 17), rocks = (ship.pos_x + 1, ship.pos_y + 3);
        // Four cells are one more than a move may cover. The last successful order goes three
        // cells in the same direction, so the distance alone makes the difference.
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, player.Move(ship.pos_x + 4, ship.pos_y).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, player.Move(isle.X, isle.Y).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, player.Move(rocks.X, rocks.Y).Result);
        // A cell with a ship on it is refused with a code of its own, unlike land or a goal that
        // is too far away.
        Assert.Equal(WarRequests.CellTaken, player.Move(mate.pos_x, mate.pos_y).Result);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, player.Move(ship.pos_x + 3, ship.pos_y).Result);
        // The map gives the goal as the ship's place as soon as the order is accepted, while the
        // state still says that it is under way.
        Assert.Equal((ship.pos_x + 3, (int)Tov_GuildWarUser.WarState.move), (player.Ship.pos_x, player.Ship.action_state));
    }

    [Fact]
    public void A_move_costs_a_unit_of_fuel_for_each_cell()
    {
        server.Now = Monday;
        Tov_NetGuildWarFieldInfo.PlayerData ship = player.Ship;
        // With two units left, three cells are refused and two are allowed. The second order ends
        // with 2 used and 0 left, which also shows that the refused one has cost nothing.
        server.Touch(player.Key, static (Fuel fuel, Call _) => fuel.count = 2);
        Assert.Equal(WarRequests.NoFuel, player.Move(ship.pos_x + 3, ship.pos_y).Result);
        Tov_NetGuildWarMove2.ResultInfo move = player.Move(ship.pos_x + 2, ship.pos_y).Answer;
        Assert.Equal((2, 0), (move.sub_ticket, move.now_ticket));
    }

    [Fact]
    public void A_ship_takes_orders_again_at_the_second_that_its_player_was_told()
    {
        // The fraction of a second matters. Times are sent in whole seconds, so a voyage that
        // begins at 14:00:00.4 ends at a moment that can't be told exactly, and the server must
        // accept orders at the second it has named.
        server.Now = Monday.AddSeconds(0.4);
        Tov_NetGuildWarFieldInfo.PlayerData ship = player.Ship;
        player.Move(ship.pos_x + 2, ship.pos_y);
        server.Now = Wire.ReadTime(player.Ship.action_end_dt);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, player.Move(ship.pos_x, ship.pos_y).Result);
    }

    [Fact]
    public void A_shortcut_costs_gems_only_when_it_helps_and_more_each_time()
    {
        server.Now = Monday;
        // Nothing is missing yet, so nothing is charged. Such a free request doesn't raise the
        // price either: the first real purchase costs 30 and the second 45, although free ones lie
        // before and between them.
        Assert.Equal(0, player.BuyShortcut(WarShortcut.Fuel).need_money);
        UseUpFuel();
        Assert.Equal(30, player.BuyShortcut(WarShortcut.Fuel).need_money);
        Assert.Equal(0, player.BuyShortcut(WarShortcut.Fuel).need_money);
        UseUpFuel();
        Assert.Equal(45, player.BuyShortcut(WarShortcut.Fuel).need_money);

        // The ship is neither under way nor sunk, until it sails.
        Assert.Equal(0, player.BuyShortcut(WarShortcut.Repair).need_money);
        Assert.Equal(0, player.BuyShortcut(WarShortcut.Move).need_money);
        // The price of arriving at once is asked for while the ship still sails, as the clock
        // stands still between these requests.
        player.Move(player.Ship.pos_x + 3, player.Ship.pos_y);
        Assert.Equal(10, player.BuyShortcut(WarShortcut.Move).need_money);

        // The fuel is taken from the record and not used up by sailing, because the ship must lie
        // still for the free Move shortcut above.
        void UseUpFuel() => server.Touch(player.Key, static (Fuel fuel, Call _) => fuel.count = 0);
    }

    [Fact]
    public void An_account_made_during_a_war_finds_its_place_among_the_ships()
    {
        // The same server serves the four hours, so the name contains the hour to make a new
        // account each time. The later hours test a sea on which ships have already sailed and
        // fought.
        foreach (int hour in new[] { 1, 4, 9, 20 })
        {
            server.Now = Monday.AddHours(hour);
            Cell[] held = [];
            Cell card = default;
            server.JoinGrown(7, call =>
            {
                (War war, Ship mine, Ship enemy) = call.JoinWar();
                // A ship holds the cells of its route as well as the one it is at. With a ship at
                // (5, 5) on a route over (6, 5) and (7, 5), three cells count as held, and no
                // other ship may hold one of them.
                held = [.. war.Ships().SelectMany(static ship => ship.route.Prepend(ship.cell))];
                card = new Cell(war.floating[0].x, war.floating[0].y);
                // The newcomer's ship lies directly to the left of an enemy, for example at (10,
                // 12) beside (11, 12). That enemy must be afloat and in no battle, so that it can
                // be attacked at once.
                Assert.Equal((1, 0), (enemy.cell.X - mine.cell.X, enemy.cell.Y - mine.cell.Y));
                Assert.False(enemy.IsSunk || war.IsFighting(enemy));
            }, $"Guest{hour}");
            // The floating card is compared together with the held cells, so this fails both if
            // two ships share a cell and if a ship lies on the card.
            Assert.Distinct([card, .. held]);
        }
    }

    [Fact]
    public void Only_an_enemy_who_lies_near_and_is_not_sunk_can_be_attacked()
    {
        server.Now = Monday;
        // At the start the fleets are apart, so the first attempt fails because of the distance.
        // After the victory the player's ship lies beside the same enemy, and the refusal has
        // another reason and another code.
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, player.Attack(player.Look().enemy_list[0].user_key));
        player.Fight(player.MoveBesideEnemy(0), star: 3);
        Assert.Equal(WarRequests.Sunk, player.Attack(player.Look().enemy_list[0].user_key));
        Assert.Equal(1, player.Look().enemy_list[0].die_cnt);
    }

    /// <summary>A ship counts 20 points, and each of its five heroes who falls 10.</summary>
    [Fact]
    public void Battles_bring_points_for_the_ship_and_the_fallen_and_a_bonus_for_victories_in_a_row()
    {
        server.Now = Monday;
        // A victory counts all five heroes, however many stars it brings: 20 + 50 = 70 here with
        // three stars and again below with one. The second victory in a row adds a bonus of 5,
        // which is reported apart from the points.
        Assert.Equal((Points: 20 + (5 * 10), Bonus: 0, Streak: 1), player.Fight(player.MoveBesideEnemy(0), star: 3));
        Assert.Equal((Points: 20 + (5 * 10), Bonus: 5, Streak: 2), player.Fight(player.MoveBesideEnemy(1), star: 1));
        // In a defeat the ship's 20 points are missing and the fallen alone count. Slots 4 and 1
        // are two heroes, so 20 points, and the row of victories is broken.
        Assert.Equal((Points: 2 * 10, Bonus: 0, Streak: 0), player.Fight(player.MoveBesideEnemy(2), star: 0, 4, 1));
        // The guild's score contains the bonus as well: 70 + 75 + 20 = 165.
        Assert.Equal(70 + (70 + 5) + 20, player.Look().match!.my_score);
    }

    [Fact]
    public void A_card_that_was_played_at_once_is_among_the_players_cards_while_it_works()
    {
        const int FalseFlag = 18;
        server.Now = Monday;
        server.Touch(player.Key, call =>
        {
            War war = WarOffice.UpToDate(call).wars.Values.Single();
            // The card is given straight to the ship, so the test needn't sail to one that floats
            // on the map. Its effect must have run out two hours later at the latest.
            WarCards.Give(war, war.ours.Find(player.Key)!, FalseFlag, call.Now, call);
        });
        Assert.Equal([FalseFlag], player.Look().my_event_list);
        server.Now += TimeSpan.FromHours(2);
        Assert.Empty(player.Look().my_event_list);
    }

    [Fact]
    public void A_defeat_sinks_the_players_ship_for_an_hour_or_until_it_is_repaired_for_gems()
    {
        server.Now = Monday;
        player.Fight(player.MoveBesideEnemy(0), star: 0);
        // The end of the repair is compared in the form in which clients receive it, in whole
        // seconds. The newest line of the log stands first, so the defeat is found at index 0
        // below.
        Assert.Equal((Sunk, Wire.WriteTime(server.Now.AddHours(1))), (player.Ship.action_state, player.Ship.action_end_dt));
        Assert.Equal((int)Tov_GuildWarLog.ActionType.battle_lose, player.Look().log_list[0].action_type);
        Assert.Equal(20, player.BuyShortcut(WarShortcut.Repair).need_money);
        Assert.NotEqual(Sunk, player.Ship.action_state);
    }

    [Fact]
    public void Heroes_who_fell_in_an_enemys_victory_are_missing_in_its_next_battle()
    {
        server.Now = Monday;
        // The power is noted before the battle, because the fallen lower it afterwards.
        int power = player.Look().enemy_list[0].battle_point;

        // A report names the fallen by their slots, from 1, so the 0 is nobody.
        player.Fight(player.MoveBesideEnemy(0), star: 0, 4, 1, 0);
        Tov_NetGuildWarFieldInfo.EnemyData enemy = player.Look().enemy_list[0];
        Assert.Equal(2, enemy.die_slot_cnt);
        // Three of five heroes are left. If they were equally strong, that would be 60 percent of
        // the power, and the range leaves room for heroes who differ.
        Assert.InRange(enemy.battle_point, power * 0.4, power * 0.8);

        // The victory counts the ship and the three who were left.
        player.BuyShortcut(WarShortcut.Repair);
        // The player's ship was sunk by the defeat and must be repaired before it can attack
        // again. The two who fell earlier are not paid for twice, so the victory brings 50 points
        // and not 70.
        Assert.Equal(20 + (3 * 10), player.Fight(player.MoveBesideEnemy(0), star: 2).Points);
    }

    [Fact]
    public void A_resident_has_the_same_power_everywhere()
    {
        server.Now = Monday;
        player.Look();

        // Residents grow every night, also while their ships are at sea. Only in the war do their defeats count.
        server.Now = Monday.AddHours(20);
        player.Look();
        // Defeats and fallen heroes lower the power at sea but not that in the guild hall or on
        // the player's page. They are wiped here, so that what remains to be compared is the power
        // of the resident itself.
        server.Touch(player.Key, static call => call.MyWar().War.ours.ships.ForEach(static ship => (ship.defeats, ship.fallen) = (0, [])));
        Tov_NetGuildWarFieldInfo.PlayerData mate = player.Look().player_list.First(ship => ship.user_key != player.Key);
        int ofSquad = server.Ask(new Tov_NetGuildWarPlayerInfo { data = { target_user_key = mate.user_key } }, player.Key).Answer.battle_point;
        int inGuild = server.Touch(player.Key, call => GuildHall.PowerOf(mate.user_key, call));
        // Three ways to the same number are compared: the map, the page of a single player and the
        // guild hall. The look on Monday came before the residents grew in the night, so a value
        // kept from then would show up here.
        Assert.Equal((ofSquad, ofSquad), (mate.battle_point, inGuild));
    }

    [Fact]
    public void Guilds_keep_their_size_in_a_war_and_their_members_after_it()
    {
        // The members are sorted by key within each guild, so that the comparison below notices a
        // change of people and not one of order.
        int[][] before = Guilds();
        int[] masters = OfGuilds(static guild => guild.Master.key);
        server.Now = Monday;
        // Looking at the map makes the server start the war and exchange the volunteers. Setting
        // the clock alone changes nothing in the guilds.
        player.Look();
        Assert.Equal(masters, OfGuilds(static guild => guild.Master.key));

        // Volunteers make the enemy's guild grow, but leave no gap at home.
        int[][] atWar = Guilds();
        Assert.NotEqual(before, atWar);
        Assert.All(before.Zip(atWar), static guild => Assert.InRange(guild.Second.Length, guild.First.Length, Guild.MostMembers));
        server.Now = Monday.AddHours(24.5);
        // Half an hour after the end, the request for the lobby lets the server close the war and
        // send the volunteers home.
        server.Ask(new Tov_UserGame(), player.Key);

        // In the night others may have joined, and some moved away.
        int[] town = server.Touch(player.Key, static call => Town.UpToDate(call).residents.Select(static resident => resident.key).ToArray());
        // Whoever was in a guild before and still lives in the town must be in it again. With
        // members 1, 2, 3 before, residents 1, 2, 9 and members 1, 2, 5 afterwards, 1 and 2 remain
        // to be found and nothing is missing. Resident 3 has moved away and 5 is new, which are
        // both allowed.
        Assert.All(before.Zip(Guilds()), guild => Assert.Empty(guild.First.Intersect(town).Except(guild.Second)));

        // The members of each guild.
        int[][] Guilds() => OfGuilds(static guild => guild.members.Select(static member => member.key).Order().ToArray());

        // The guilds come in the order of the hall. The Zip calls above pair them by position, so
        // they depend on that order being the same at both times.
        T[] OfGuilds<T>(Func<Guild, T> value) => server.Touch(player.Key, call => GuildHall.UpToDate(call).guilds.Select(value).ToArray());
    }

    [Fact]
    public void Whoever_changes_places_for_a_war_still_raids_for_their_own_guild()
    {
        server.Now = Monday;
        player.Look();
        server.Touch(player.Key, static call =>
        {
            // The contest names them beside what they have scored there.
            War war = call.MyWar().War;
            int[] raiders = [.. ContestMatch.Scores(GuildHall.UpToDate(call).Find(war.theirs.key)!, call).Select(static member => member.user_key)];
            // An extra volunteer joins in addition to the members and replaces nobody, so there is
            // no pair to compare.
            Volunteer[] exchanged = [.. war.volunteers.Where(static one => !one.isExtra)];
            Assert.NotEmpty(exchanged);
            // The one who was replaced must stand in the contest's list of this guild, and the
            // volunteer must not, although the volunteer belongs to the guild during the war.
            Assert.All(exchanged, one => Assert.Equal((true, false), (raiders.Contains(one.replaced), raiders.Contains(one.key))));
        });
        server.Now = Monday.AddHours(24.5);
        server.Touch(player.Key, static call =>
        {
            WarOffice.UpToDate(call);
            DateTime begin = GuildRaid.SeasonBegin(call);
            var town = Town.UpToDate(call);
            // Whoever joined after the season began may have raided elsewhere before, so the sum
            // below would not fit them.
            foreach (GuildMember member in GuildHall.UpToDate(call).guilds.SelectMany(static guild => guild.members).Where(member => member.joined < begin))
            {
                // The town doesn't know the player, whose raids follow no timetable that could be
                // worked out here.
                if (town.Find(member.key) is { } resident)
                {
                    DateTime first = begin.AddHours(GuildRaid.HourOf(resident));
                    // A resident raids at an hour of its own, once a day. Raids that lie in the
                    // future by the server's clock are not expected yet.
                    IEnumerable<DateTime> raids = new[] { first, first.AddDays(1) }.Where(time => time <= call.Now);
                    // The division drops the remainder of each day before the days are added. If a
                    // point took 100 of score, days of 250 and 180 would give 2 + 1 = 3 points and
                    // so 300, while the sum of 430 would give 400.
                    int points = raids.Sum(time => GuildRaid.DayScore(resident, time, call) / Tov_RaidManager.ScorePerPoint);
                    Assert.Equal(points * Tov_RaidManager.ScorePerPoint, member.raidScore);
                }
            }
        });
    }

    [Fact]
    public void Volunteers_take_no_raid_score_along_when_they_go_home()
    {
        // This guild's enemy is so small that volunteers join it in addition to its members.
        var small = new WarPlayer(server, "Maple8", guild: 12);
        server.Now = Monday;
        small.Look();
        // Without an extra volunteer in some war the comparison below would prove nothing, so this
        // is checked first.
        Assert.True(server.Touch(small.Key, static call => WarOffice.UpToDate(call).wars.Values.Any(static war => war.volunteers.Exists(static one => one.isExtra))));

        // Nobody looks at the war until long after its end, and the residents have raided meanwhile.
        server.Now = Monday.AddHours(44);
        // The first scores are read through the guild hall alone. Then the war office closes the
        // war, twenty hours late, and sends the volunteers home, which must not move any score
        // from one guild to another.
        int[] before = Scores();
        server.Touch(small.Key, static call => WarOffice.UpToDate(call));
        Assert.Equal(before, Scores());

        int[] Scores() => server.Touch(small.Key, static call => GuildHall.UpToDate(call).guilds.Select(static guild => guild.Score()).ToArray());
    }

    [Fact]
    public void Whoever_applies_to_a_player_during_a_war_stays_free_for_the_answer()
    {
        server.Now = Monday;
        player.Look();
        int applicant = server.Touch(player.Key, static call =>
        {
            var hall = GuildHall.UpToDate(call);
            Guild mine = hall.GuildOf(call.UserKey)!;
            // The player has to answer the application in the end, and needs the rank of master
            // for that.
            hall.Appoint(mine, mine.Find(call.UserKey)!, GuildGrade.Master, call);

            // Whoever applies leaves the old guild first.
            int resident = call.MyWar().War.volunteers.First(static one => one.replaced != 0).replaced;
            if (hall.GuildOf(resident) is { } old)
            {
                hall.Remove(old, old.Find(resident)!, call);
            }

            mine.applicants[resident] = call.Today;
            return resident;
        });
        server.Now = Monday.AddHours(24.5);
        server.Touch(player.Key, static call => WarOffice.UpToDate(call));
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildAccept { data = { target_user_key = applicant } }, player.Key).Result);
    }

    [Fact]
    public void Nobody_was_online_earlier_than_players_have_seen()
    {
        server.Now = Monday.AddHours(8);
        // The player is left out, as looking at the map changes when the player was last seen.
        int[] members = server.Touch(player.Key, static call =>
            GuildHall.UpToDate(call).GuildOf(call.UserKey)!.members.Select(static member => member.key).Where(Town.IsResident).ToArray());
        DateTime[] before = Seen();

        // Only now the war is played from its start.
        server.Now += TimeSpan.FromMinutes(1);
        player.Look();
        // A time may stay as it was or lie within the last minute. If players were told at 22:00
        // that a mate was last seen at 20:00, then 21:30 must not appear at 22:01, even though the
        // mate's voyage of that time has only now been worked out.
        Assert.All(Seen().Zip(before), pair => Assert.True(pair.First == pair.Second || pair.First > server.Now.AddMinutes(-1), $"{pair}"));

        // What they did at sea still counts when the war is over.
        server.Now = Monday.AddHours(24).AddMinutes(-1);
        before = Seen();
        server.Now += TimeSpan.FromMinutes(2);
        // The two minutes lead across the end of the war. When its ships are gone, the times they
        // gave must not fall back to earlier ones.
        Assert.All(Seen().Zip(before), static pair => Assert.True(pair.First >= pair.Second, $"{pair}"));

        DateTime[] Seen() => server.Touch(player.Key, call =>
        {
            // The war office comes first, so that a war that is over has been closed before the
            // profiles are read. The fixed list of keys keeps the two rows of times in the same
            // order for Zip.
            WarOffice.UpToDate(call);
            return members.Select(key => PublicProfile.Of(key, call)!.Seen).ToArray();
        });
    }

    [Fact]
    public void A_victory_needs_its_code_and_a_defeat_pays_for_no_more_than_four_fallen_heroes()
    {
        server.Now = Monday;
        Assert.Equal(Tov_NetErrorCode.SUCCESS, player.Attack(player.MoveBesideEnemy(0)));
        server.Now += TimeSpan.FromSeconds(10);
        const int WrongCode = 1;
        // The refusal leaves the battle open, which is why the defeat can still be reported and
        // paid afterwards.
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetGuildWarBattleEnd { data = { star = 3, code = WrongCode } }, player.Key).Result);

        // If all five had fallen, it would have been a victory.
        Assert.Equal(4 * 10, player.Report(star: 0, 5, 4, 3, 2, 1).Points);
    }

    /// <summary>
    /// Both absences are shorter than the repair of 90 minutes. The longer one exceeds the hour of
    /// a first repair, so it would also show a ship that was afloat again too early.
    /// </summary>
    [Theory]
    [InlineData(5)]
    [InlineData(70)]
    public void Whoever_ends_the_program_during_a_battle_has_lost_it_and_is_told_so(int minutesAway)
    {
        // The ship has been sunk and repaired before. The second repair of a war takes 90 minutes.
        server.Now = Monday;
        player.Fight(player.MoveBesideEnemy(0), star: 0);
        player.BuyShortcut(WarShortcut.Repair);

        Assert.Equal(Tov_NetErrorCode.SUCCESS, player.Attack(player.MoveBesideEnemy(1)));
        // The repair counts from the moment the player was gone and not from the return. After 70
        // minutes away, 20 are left.
        DateTime left = server.Now;
        server.Now += TimeSpan.FromMinutes(minutesAway);
        LogIn();
        server.Ask(new Tov_UserGame(), player.Key);
        Assert.Equal((Sunk, Wire.WriteTime(left.AddMinutes(90))), (player.Ship.action_state, player.Ship.action_end_dt));
        Assert.Contains("broke off", News(), StringComparison.Ordinal);
    }

    [Fact]
    public void Whoever_was_back_in_the_lobby_after_a_lost_battle_hears_nothing_of_it_at_the_next_start()
    {
        // The next start reads what was stored, so this server needs a folder.
        string folder = Directory.CreateTempSubdirectory("war").FullName;
        using (var stored = new TestServer(folder, withContent: true) { Now = Monday.AddHours(-5) })
        {
            var sailor = new WarPlayer(stored, GrownAccount.UsualName);
            stored.Now = Monday;
            Assert.Equal(Tov_NetErrorCode.SUCCESS, sailor.Attack(sailor.MoveBesideEnemy(0)));
            // The player enters the lobby without a report, which settles the battle as lost while
            // the player is still there. So there is nothing to tell at the next start.
            stored.Ask(new Tov_UserGame(), sailor.Key);
            stored.Restart();
            LogIn(stored);
            Assert.DoesNotContain("broke off", News(stored, sailor.Key), StringComparison.Ordinal);
        }

        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_town_tells_that_a_war_is_coming_or_runs()
    {
        LogIn();
        Assert.Equal("A guild war is coming. Is your war squad ready?", News());
        server.Now = Monday;
        LogIn();
        Assert.Equal("The guild war has begun, and your ship is at sea!", News());
        GuildNews[] history = [.. server.Ask(new Tov_NetGuildNoticeList(), player.Key).Answer.log_list.Select(static line => (GuildNews)line.type)];
        // Both the order and the number count: the notice of the coming war stands before that of
        // its beginning, and neither is there twice, although the player has logged in twice.
        Assert.Equal([GuildNews.WarIsComing, GuildNews.WarHasBegun], history.Where(static news => news is GuildNews.WarIsComing or GuildNews.WarHasBegun));
    }

    [Fact]
    public void The_town_tells_once_who_has_attacked_the_player_and_the_wars_log_keeps_it()
    {
        server.Now = Monday;
        LogIn();
        int power = player.Ship.battle_point;

        // The player wins a fight in which two heroes fall. Unlike those of residents, they get up again. Then the same enemy sinks the ship twice.
        server.Now = Monday.AddHours(10);
        string[] attackers = server.Touch(player.Key, call =>
        {
            (War war, Ship mine) = call.MyWar();
            Ship[] enemies = [.. war.theirs.ships.Take(2)];
            // The last flag is seen from the attacker's side, so false means that the player has
            // held the ship.
            war.Decide(enemies[0], mine, felled: [1, 4], won: false, call.Now);
            // Two heroes have just fallen, yet the strength must equal that before the fight, as a
            // player's heroes are not missing in the next one.
            Assert.Equal(power, mine.Strength(war, call));
            war.Decide(enemies[1], mine, felled: [1, 2, 3, 4, 5], won: true, call.Now);
            war.Decide(enemies[1], mine, felled: [1, 2, 3, 4, 5], won: true, call.Now);
            return enemies.Select(static enemy => enemy.name).ToArray();
        });
        // Two sinkings by the same enemy give one sentence, not two. Asking uses the news up, so
        // the next request no longer contains it.
        Assert.Equal($"{attackers[0]} attacked your ship and lost. {attackers[1]} sank your ship.", News());
        Assert.DoesNotContain("sank", News(), StringComparison.Ordinal);

        // The other fights of a night don't drive that out of the log.
        server.Now = Monday.AddHours(23);
        // The log has to contain both attackers by name, however many other lines there are. It
        // may name further ones who attacked in the meantime.
        Assert.Superset(
            attackers.ToHashSet(),
            player.Look().log_list.Where(static line => line.target_user_name == GrownAccount.UsualName).Select(static line => line.act_user_name).ToHashSet());
    }

    [Fact]
    public void News_of_an_attack_wait_for_the_next_start_if_this_one_has_told_something_else()
    {
        server.Now = Monday;
        player.Look();
        LogIn();
        // The mark of a broken battle is set by hand, so that this start already has something to
        // tell when the attack happens.
        server.Touch(player.Key, static call => call.Get<ServerBattle>().refundLogin = call.Account.UniqueKey);
        Assert.Contains("broke off", News(), StringComparison.Ordinal);
        server.Touch(player.Key, static call =>
        {
            // Another battle begins, and the ship is sunk.
            call.Get<ServerBattle>().refundLogin = "";
            (War war, Ship mine) = call.MyWar();
            return war.Decide(war.theirs.ships[0], mine, felled: [1, 2, 3, 4, 5], won: true, call.Now);
        });
        // This start has spent its greeting, so the attack is held back and not lost: the next
        // login brings it.
        Assert.Equal("", News());
        LogIn();
        Assert.Contains("sank your ship", News(), StringComparison.Ordinal);
    }

    /// <summary>Residents spare a player for the first eight hours at sea, and for six hours after each attack.</summary>
    [Fact]
    public void Residents_keep_the_truce_with_a_player_who_sails_and_with_one_who_comes_late()
    {
        // The log begins with the newest line. The times are sorted upwards because the gaps
        // between neighbours are measured below.
        static DateTime[] Attacks(Field field, string name) =>
            [.. field.log_list.Where(line => line.target_user_name == name).Select(static line => Wire.ReadTime(line.create_date)).Order()];

        int attacks = 0;
        for (int war = 0; war < 8; war++)
        {
            DateTime begins = Monday.AddDays(7 * war);
            server.Now = begins.AddHours(1);
            player.Look();
            var late = new WarPlayer(server, $"Late{war}");
            late.Look();
            DateTime[] onPlayer = [], onLate = [];
            // The rounds run from the first to the 23rd hour and stop before the war ends. Both
            // lists are read anew each time, so the last look, late in the war, supplies what is
            // checked.
            for (; server.Now < begins.AddHours(23.9); server.Now += TimeSpan.FromHours(1))
            {
                Tov_NetGuildWarFieldInfo.PlayerData ship = player.Ship;
                // The ship goes one cell to the right in even hours and back in odd ones, so it
                // sails often and stays in its waters. The answer is not checked, since a sunken
                // ship takes no orders.
                player.Move(ship.pos_x + (server.Now.Hour % 2 == 0 ? 1 : -1), ship.pos_y);
                onPlayer = Attacks(player.Look(), GrownAccount.UsualName);
                onLate = Attacks(late.Look(), $"Late{war}");
            }

            Assert.All(onPlayer, time => Assert.True(time >= begins.AddHours(8), $"attacked at {time}"));
            // The late player came after one hour, and the eight hours of truce count from there,
            // so nine hours after the start is the earliest time.
            Assert.All(onLate, time => Assert.True(time >= begins.AddHours(9), $"attacked at {time}, after joining at {begins.AddHours(1)}"));
            // Each attack is paired with the next one: times of 9, 16 and 23 hours give the pairs
            // 9 and 16, and 16 and 23. A list with fewer than two attacks has no pair to check.
            Assert.All(onPlayer.Zip(onPlayer.Skip(1)), static pair => Assert.True(pair.Second - pair.First >= TimeSpan.FromHours(6), $"{pair}"));
            attacks += onPlayer.Length + onLate.Length;
        }

        // Without any attack in the eight wars, the checks above would have passed on empty lists.
        Assert.NotEqual(0, attacks);
    }

    [Fact]
    public void Rivals_are_as_strong_as_the_best_squad_even_if_weak_heroes_are_named_for_the_war()
    {
        int best = server.Touch(player.Key, static call => call.Get<SquadBook>().Power(SquadNumber.Campaign1, call));
        server.Touch<SquadBook>(player.Key, static (squads, call) =>
        {
            var calculator = PowerCalculator.Of(call.UserKey, call);
            // Sorting by rising power and taking one squad's worth gives the worst squad that this
            // account can name.
            int[] weakest = [.. call.Get<HeroBook>().list.OrderBy(calculator.Power).Select(static hero => hero.key).Take(SquadRules.Size)];
            squads.Set(SquadNumber.GuildWar, weakest, call);
        });
        server.Now = Monday;
        // This makes sure that the squad for the war is really weak, at most half of the best one.
        // Otherwise the check of the rivals could not tell which of the two they were measured by.
        Assert.InRange(player.Ship.battle_point, 0, best / 2);

        // They stand first in the list.
        Assert.All(player.Look().enemy_list[..3], rival => Assert.InRange(rival.battle_point, 0.8 * best, 1.25 * best));
    }

    [Fact]
    public void A_clock_that_is_set_back_prolongs_no_repair()
    {
        // The first repair of a war takes an hour.
        server.Now = Monday.AddHours(5);
        player.Fight(player.MoveBesideEnemy(0), star: 0);
        server.Now = server.Now.AddHours(-2.1);
        // If the ship sinks at 19:00, its repair ends at 20:00. With the clock back at 16:54 that
        // would be more than three hours away, so the end is brought forward to 17:54, a full
        // repair from the new time.
        Assert.Equal((Sunk, Wire.WriteTime(server.Now.AddHours(1))), (player.Ship.action_state, player.Ship.action_end_dt));
    }

    [Fact]
    public void A_clock_that_is_a_day_ahead_for_a_moment_ends_this_war_and_the_next_one_begins_as_usual()
    {
        server.Now = Monday.AddHours(3);
        Assert.Equal((Tov_GuildWarManager.WarState.war, "2026-05-05 14:00:00"), Hub());
        server.Now = server.Now.AddDays(1);
        // The answer is not needed, but the request is: it lets the server notice the later time
        // and close the war. Going back afterwards doesn't reopen it, and its result stays until
        // the end of Tuesday.
        Hub();
        server.Now = server.Now.AddDays(-1);
        Assert.Equal((Tov_GuildWarManager.WarState.result, "2026-05-06 00:00:00"), Hub());
        server.Now = Monday.AddHours(25);
        Assert.Equal((Tov_GuildWarManager.WarState.result, "2026-05-06 00:00:00"), Hub());
        server.Now = Monday.AddDays(3);
        Assert.Equal((Tov_GuildWarManager.WarState.war, "2026-05-08 14:00:00"), Hub());
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildWarFieldInfo(), player.Key).Result);

        (Tov_GuildWarManager.WarState Phase, string End) Hub()
        {
            Tov_NetGuildInfo.ResultInfo hub = server.Ask(new Tov_NetGuildInfo(), player.Key).Answer;
            return ((Tov_GuildWarManager.WarState)hub.guild_war_status, hub.guild_war_end_dt);
        }
    }

    [Fact]
    public void The_guild_shows_those_online_who_sail()
    {
        // The clock must run, as it does in the game.
        server.Tick = TimeSpan.FromTicks(1);
        int[] sailing = [];
        // The search goes on in steps of five minutes until some ship of the guild is under way.
        // In rounds without one, the check of the members has nothing to do.
        for (server.Now = Monday.AddHours(1); sailing.Length == 0; server.Now += TimeSpan.FromMinutes(5))
        {
            sailing = [.. player.Look().player_list.Where(static ship => ship.action_state == (int)Tov_GuildWarUser.WarState.move).Select(static ship => ship.user_key)];
            UserGuildMemberData[] members = server.Ask(new Tov_NetGuildMemberList(), player.Key).Answer.member_list;
            Assert.All(sailing, key => Assert.Equal(1, members.Single(member => member.user_key == key).is_connect));
        }
    }

    [Fact]
    public void A_battle_that_outlasts_the_war_counts_and_is_paid_once_however_late_the_player_returns()
    {
        server.Now = Monday.AddDays(1).AddMinutes(-1);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, player.Attack(player.MoveBesideEnemy(0)));
        server.Now += TimeSpan.FromMinutes(3);
        Assert.Equal(Tov_NetErrorCode.PVP_SEASON_END, server.Ask(new Tov_NetGuildWarFieldInfo(), player.Key).Result);
        // The battle began a minute before the end and is reported two minutes after it. The map
        // is closed by then, but the points still come.
        Assert.NotEqual(0, player.Report(star: 3).Points);

        // The player comes back during the next war. A clock that was set back brings no second payment.
        server.Now = Monday.AddDays(4).AddHours(-3);
        server.Ask(new Tov_UserGame(), player.Key);
        Tov_NetGuildWarEndResult.ResultInfo result = server.Ask(new Tov_NetGuildWarEndResult(), player.Key).Answer;
        server.Ask(new Tov_NetGuildWarPopupConfirm { data = { type = (int)WarNotice.Result } }, player.Key);
        // Back on Monday at 14:00, the finished war would be due again by the clock. The request
        // for the map gives the server the chance to pay twice, which the count of letters and the
        // refusal below rule out.
        server.Now = Monday;
        server.Ask(new Tov_NetGuildWarFieldInfo(), player.Key);

        // A victory pays 60 gems and three letters in all, and a defeat 20 gems and two.
        bool won = result.match!.winner_guild_key == result.match.my_guild_key;
        (int gems, int letters) = won ? (60, 3) : (20, 2);
        Assert.Equal((gems, letters), (result.reward_cnt_1, player.Letters));
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetGuildWarEndResult(), player.Key).Result);
    }

    [Fact]
    public void Whoever_leaves_during_a_war_is_paid_for_what_they_have_scored()
    {
        // The founder is alone, so their guild is deleted.
        int founder = server.JoinGrown(7, static call => call.SetAmount(Tov_Property.GoldCoin, 100_000), "Founder");
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildMake { data = { name = "Moonlit" } }, founder).Result);
        server.Now = Monday.AddHours(1);
        server.Ask(new Tov_NetGuildWarFieldInfo(), founder);
        // The score is written straight into the ship's record, as it matters here that there is
        // one and not how it was earned.
        server.Touch(founder, static call => call.MyWar().Ship.score = 70);
        player.Fight(player.MoveBesideEnemy(0), star: 3);
        int[] leavers = [player.Key, founder];
        Assert.All(leavers, key => Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildWithdraw(), key).Result));

        // The letters are there when the player opens the mailbox.
        server.Now = Monday.AddDays(1).AddMinutes(1);
        // The title is looked up with the server's own texts, so the test doesn't depend on its
        // wording.
        string letter = server.Touch(founder, static call => call.Text("letter_war"));
        Assert.All(leavers, key => Assert.Contains(server.Ask(new Tov_NetMailboxList(), key).Answer.UserMailBox, row => row.title == letter));
    }

    [Fact]
    public void A_guild_that_is_founded_during_a_war_joins_the_next_one()
    {
        server.Now = Monday.AddHours(6);
        int founder = server.JoinGrown(7, static call => call.SetAmount(Tov_Property.GoldCoin, 100_000), "Founder");
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildMake { data = { name = "Moonlit" } }, founder).Result);

        // While the others fight and after that, the guild waits for Thursday, when the next war is prepared.
        foreach (DateTime time in new[] { server.Now, Monday.AddDays(1).AddHours(1) })
        {
            server.Now = time;
            // The guild has no part in the running war and no result to fetch, so the answer must
            // be the same during the others' battles and an hour after them.
            Assert.Equal((Tov_GuildWarManager.WarState.off, "2026-05-07 00:00:00", 1), Door());
        }

        Assert.Equal(Tov_NetErrorCode.PVP_SEASON_END, server.Ask(new Tov_NetGuildWarFieldInfo(), founder).Result);
        server.Now = Monday.AddDays(3);
        Assert.Equal((Tov_GuildWarManager.WarState.war, "2026-05-08 14:00:00", 1), Door());
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildWarFieldInfo(), founder).Result);

        // What the guild's hub says of the war: its phase, the end of that, and 1 while no result waits.
        (Tov_GuildWarManager.WarState Phase, string End, int NoResult) Door()
        {
            Tov_NetGuildInfo.ResultInfo hub = server.Ask(new Tov_NetGuildInfo(), founder).Answer;
            return ((Tov_GuildWarManager.WarState)hub.guild_war_status, hub.guild_war_end_dt, hub.guild_war_reward);
        }
    }

    [Fact]
    public void Whoever_wants_to_join_a_player_does_not_sail_for_the_enemy()
    {
        server.Now = Monday.AddHours(-6);
        int founder = server.JoinGrown(7, static call => call.SetAmount(Tov_Property.GoldCoin, 100_000), "Founder");
        server.Ask(new Tov_NetGuildMake { data = { name = "Moonlit" } }, founder);

        // The fleets are made up while the applicants wait.
        server.Now += TimeSpan.FromDays(1);
        // The applicants are read before the map is asked for, as that request lets the server man
        // the fleets. None of them may be taken as a volunteer, or the master could not accept
        // them at the end.
        int[] applicants = [.. server.Ask(new Tov_NetGuildMemberWait(), founder).Answer.standby_list.Select(static row => row.user_key)];
        server.Ask(new Tov_NetGuildWarFieldInfo(), founder);
        Assert.NotEmpty(applicants);
        Assert.All(applicants, key => Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildAccept { data = { target_user_key = key } }, founder).Result));
    }

    [Fact]
    public void No_guild_lends_the_enemy_its_master() => server.Touch(player.Key, static call =>
    {
        List<Guild> guilds = GuildHall.UpToDate(call).guilds;
        int[] masters = [.. guilds.Select(static guild => guild.Master.key)];
        IEnumerable<Resident> others = Town.UpToDate(call).residents.Where(resident => !masters.Contains(resident.key));
        // The first fleet is made of residents who lead no guild, as many as a guild can hold. So
        // a master in the enemy's fleet can have come there through the choice of volunteers
        // alone.
        List<Ship> ours = [.. others.Take(Guild.MostMembers).Select(resident => WarMatching.ShipOf(resident.key, call)!)];
        IEnumerable<int> theirs = new EnemyFleet(ours, enemy: guilds[0], call).Man().Select(static ship => ship.key);
        // The enemy is the first guild, whose own master may sail for it. The check therefore
        // begins with the second one.
        Assert.Empty(theirs.Intersect(masters[1..]));
    });

    [Fact]
    public void The_war_goes_the_same_way_however_often_one_looks()
    {
        // On the other server the same player looks every two minutes, and on this one only in the end.
        using var other = new TestServer(withContent: true) { Now = server.Now };
        var twin = new WarPlayer(other, GrownAccount.UsualName);
        for (other.Now = Monday; other.Now < Monday.AddHours(9); other.Now += TimeSpan.FromMinutes(2))
        {
            twin.Look();
        }

        // After a refusal the server reads its records anew.
        twin.Move(-1, 0);
        server.Now = other.Now;
        // One war was worked out in 270 small steps and the other in a single one of nine hours.
        // The logs are compared as text, so every line and its order must agree.
        Assert.Equal(Wire.Write(twin.Look().log_list), Wire.Write(player.Look().log_list));
    }

    [Fact]
    public void The_players_mates_sail_fight_sink_and_are_repaired_and_whoever_sails_is_online()
    {
        HashSet<Tov_GuildWarUser.WarState> states = [];
        HashSet<Tov_GuildWarLog.ActionType> lines = [];
        for (server.Now = Monday; server.Now < Monday.AddHours(9); server.Now += TimeSpan.FromMinutes(2))
        {
            Field seen = player.Look();
            states.UnionWith(seen.player_list.Select(static ship => (Tov_GuildWarUser.WarState)ship.action_state));
            lines.UnionWith(seen.log_list.Select(static line => (Tov_GuildWarLog.ActionType)line.action_type));
            Assert.All(
                seen.player_list.Where(static ship => ship.action_state == (int)Tov_GuildWarUser.WarState.move),
                ship => Assert.Equal(server.Now, server.Touch(player.Key, call => PublicProfile.Of(ship.user_key, call)!.Seen)));
        }

        // The states must be exactly these four, and Order puts them in the order of their
        // numbers. The lines of the log are checked less strictly, since others may stand among
        // them.
        Assert.Equal(
            [Tov_GuildWarUser.WarState.dead, Tov_GuildWarUser.WarState.stand, Tov_GuildWarUser.WarState.move, Tov_GuildWarUser.WarState.battle],
            states.Order());
        HashSet<Tov_GuildWarLog.ActionType> expected =
            [Tov_GuildWarLog.ActionType.battle_win, Tov_GuildWarLog.ActionType.battle_lose, Tov_GuildWarLog.ActionType.revive];
        Assert.Superset(expected, lines);
    }

    /// <summary>Clients tell how often an enemy was sunk only while its ship lies still, so to them it always does.</summary>
    [Fact]
    public void Nobody_sees_an_enemy_sail_and_both_views_of_the_sea_show_the_enemies_in_the_same_places()
    {
        for (server.Now = Monday; server.Now < Monday.AddHours(9); server.Now += TimeSpan.FromMinutes(2))
        {
            Tov_NetGuildWarFieldInfo.EnemyData[] enemies = player.Look().enemy_list;
            Assert.DoesNotContain(enemies, static ship => ship.state == (int)Tov_GuildWarUser.WarState.move);
            Tov_NetGuildWarEnemyFieldInfo.ResultInfo theirView = server.Ask(new Tov_NetGuildWarEnemyFieldInfo(), player.Key).Answer;
            // The sequences are compared in order, so both answers must list the same ships in the
            // same row and not merely in the same places.
            Assert.Equal(
                enemies.Select(static ship => (ship.user_key, ship.pos_x, ship.pos_y)),
                theirView.player_list.Select(static ship => (ship.user_key, ship.pos_x, ship.pos_y)));
        }
    }

    [Fact]
    public void Whoever_joins_the_guild_during_a_war_gets_a_ship()
    {
        server.Now = Monday.AddHours(9);
        // The look plays the war up to this hour, so the newcomer joins a fleet that has long been
        // at sea.
        player.Look();
        var late = new WarPlayer(server, "Late");
        Assert.Contains(late.Look().player_list, ship => ship.user_key == late.Key);
    }

    [Fact]
    public void All_enemies_belong_to_their_guild_until_the_war_is_over()
    {
        server.Now = Monday.AddHours(9);
        Field sea = player.Look();
        var enemyGuild = new Tov_NetGuildSearchKey { data = { guild_key = sea.match!.enemy_guild_key } };
        int[] Members() => [.. server.Ask(enemyGuild, player.Key).Answer.member_list.Select(static member => member.user_key)];
        int[] members = Members();
        // Every ship's owner must be a member, volunteers included, but a member without a ship
        // would be allowed.
        Assert.Subset(members.ToHashSet(), sea.enemy_list.Select(static ship => ship.user_key).ToHashSet());
        server.Now = Monday.AddDays(1);
        // This request makes the server close the war. The volunteers then leave the guild, so its
        // list of members can't be the same as before.
        server.Ask(new Tov_NetGuildWarMatchInfo(), player.Key);
        Assert.NotEqual(members, Members());
    }

    private void LogIn() => LogIn(server);

    /// <summary>
    /// The account is named by its name and not by its key, so this works on any test server whose
    /// player was made with the usual name.
    /// </summary>
    private static void LogIn(TestServer server) => server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = GrownAccount.UsualName } });

    /// <summary>The line with which the lobby greets the player, or nothing.</summary>
    private string News() => News(server, player.Key);

    /// <summary>
    /// Without a line, or with one that has no text, the result is an empty string, so tests can
    /// search it without checking for null.
    /// </summary>
    private static string News(TestServer server, int player) => server.Ask(new Tov_NetNotice(), player).Answer.notice.FirstOrDefault()?.msg ?? "";
}
