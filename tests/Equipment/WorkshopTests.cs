/*
 * Plays the workshop's selling, crafting, upgrading and combining as a player would, to check what
 * each costs, gives and refuses. A test has Open prepare the account on the server, sends taps and
 * waits through GameRun.Play, and then compares the client's User with numbers worked out from
 * that stock. Changes made through a Call reach the server's records, while those made on User
 * touch the client, so a test that needs both must make both.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;
using static Tests.Equipment.EquipGame;

namespace Tests.Equipment;

public sealed class WorkshopTests
{
    /// <summary>The places of three weekly missions.</summary>
    private const int CraftMission = 4, UpgradeMission = 5, CombineMission = 6;

    private const string Pick = "tap materials/unpicked", PickSpare = "tap spares/unpicked";

    /// <summary>The workshop has no button for this popup at present, so the test opens it.</summary>
    [Theory]
    [InlineData(7, 0f, 1, Label = "the slider's start")]
    [InlineData(7, 1f, 7, Label = "the slider's end")]
    [InlineData(0, 1f, 0, Label = "no stock")]
    public async Task Materials_sell_from_one_piece_up_to_the_whole_stock(int stock, float slider, int sold)
    {
        await using GameRun game = Open(call => call.SetAmount(Tov_Property.Equip_Material_1, stock));
        const int RankC = 1;
        // Reckoned before the sale, because User.gold changes with it. Without stock it is simply
        // the old gold.
        int gold = User.gold + (sold * Tov_Data.Instance.GetTreasureUp(RankC)!.materialSell);
        // amount.Value is the slider's place from 0 to 1, not a number of pieces: at 0 one of the
        // seven is sold, at 1 all seven.
        Popups.Open<Tov_Popup_MaterialSell>("Popup_MaterialSell", popup => (popup.grade, popup.amount.Value) = (RankC, slider));
        game.Play("tap ok");
        game.Play(sold > 0 ? "wait Popup_MaterialSellResult" : "wait \"Not enough materials.\"");
        Assert.Equal((stock - sold, gold), (User.Amount(Tov_Property.Equip_Material_1), User.gold));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Crafting_takes_scraps_and_gold_once_however_often_the_button_is_pressed()
    {
        // A piece of rank D takes 4 scraps and 800 gold.
        await using GameRun game = Open(static call =>
        {
            // Enough for two pieces, so that a second press could be paid for. Only then do the 4
            // scraps and 800 gold left over show that it was ignored.
            call.SetAmount(Tov_Property.Equip_Material_0, 2 * 4);
            call.SetAmount(Tov_Property.GoldCoin, 2 * 800);
        });
        game.Play("""
            tap craftTab
            tap material0
            tap craft
            tap craft
            wait "Fresh from the workshop!"
            tap ok
            expect material0/stock 4/999
            expect total 1/100
            """);
        Assert.Equal((0, 800), (Assert.Single(User.equipInven.GetItems()).grade, User.Amount(Tov_Property.GoldCoin)));
        Assert.Equal(1, User.missionManager.GetMissionData(MissionSheet.Weekly, CraftMission)!.curCount);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Crafting_says_what_is_missing()
    {
        // A piece of rank D takes 4 scraps and 800 gold, and one of rank C takes 2,500 gold.
        await using GameRun game = Open(static call =>
        {
            call.GivePiece(PaperSabre);
            // Three scraps are one too few for rank D, while 800 gold is just enough, so there
            // only the materials can be missing. For rank C the same gold is 1,700 short.
            call.SetAmount(Tov_Property.Equip_Material_0, 3);
            call.SetAmount(Tov_Property.GoldCoin, 800);
        });
        game.Play("""
            tap craftTab
            tap craft
            wait "Choose the materials first."
            tap material1
            tap craft
            wait "Not enough gold."
            tap material0
            tap craft
            wait "Not enough materials."
            """);

        // The one piece now fills the inventory.
        User.equipInven.MaxCount = 1;
        // MaxCount was lowered on the client. The scraps are still one too few, so this message
        // must come before the one about materials.
        game.Play("""
            tap craft
            wait "There isn't enough room in your inventory."
            """);
    }

    [Fact]
    public async Task Only_spare_weapons_below_rank_S_plus_are_used_up_for_a_weapon()
    {
        await using GameRun game = Open(static call =>
        {
            // Of these six pieces only two may be listed: the sabre is worn, one spear is locked,
            // the lantern spear has rank S+, and the tunic is no weapon.
            call.GivePiece(PaperSabre, call.Cinder());
            call.GivePieces(PaperSpear, 2);
            call.GivePiece(PaperSpear).is_lock = 1;
            call.GivePiece(LanternSpear);
            call.GivePiece(PaperTunic);
        });
        game.Play("""
            tap upgrade
            tap forgeIt
            wait "Choose the materials first."
            """);
        Assert.Equal([PaperSpear, PaperSpear], Listed("materials"));
    }

    [Fact]
    public async Task Upgrades_raise_a_worn_piece_to_its_last_level()
    {
        // The sabre has two levels. They take two and three paper spears, and 96 and 120 gold.
        await using GameRun game = Open(static call =>
        {
            call.GivePiece(PaperSabre, call.Cinder());
            // Two spears for the first level and three for the second, with 96 + 120 = 216 gold,
            // leave nothing over. If the double press were charged twice, the second level could
            // no longer be paid.
            call.GivePieces(PaperSpear, 2 + 3);
            call.SetAmount(Tov_Property.GoldCoin, 96 + 120);
        });
        Tov_InvenEquipData sabre = User.equipInven.GetItems()[0];
        int power = User.heroInven.GetItem(sabre.equipHero)!.battlePoint;

        // The player presses the button twice, and the piece rises by one level.
        game.Play($"""
            tap upgrade
            {Pick}
            tap forgeIt
            wait "Not enough yet."
            tap clear
            expect gauge/points 0
            {Times(3, Pick)}
            wait "That's enough."
            tap forgeIt
            tap forgeIt
            wait "Paper sabre +1"
            tap prize/ok
            wait "Attack +10 > "
            wait "Critical chance : +1."
            {Times(3, Pick)}
            tap forgeIt
            tap prize/ok
            gone forgeIt
            expect total 1/100
            tap upgrade
            wait "can't be upgraded any further"
            """);
        Assert.Equal((2, 0), (sabre.level, User.Amount(Tov_Property.GoldCoin)));
        // The sabre is worn, so its levels must raise its hero too. The lower bound rules out an
        // unchanged value.
        Assert.InRange(User.heroInven.GetItem(sabre.equipHero)!.battlePoint, power + 1, int.MaxValue);
        Assert.Equal(2, User.missionManager.GetMissionData(MissionSheet.Weekly, UpgradeMission)!.curCount);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_small_material_stays_when_a_large_one_is_enough()
    {
        await using GameRun game = Open(static call =>
        {
            call.GivePiece(PaperSabre, call.Cinder());
            call.GivePiece(PaperSpear);
            call.GivePiece(BrassSpear);
        });
        game.Play("tap upgrade");
        Tov_Popup_EquipmentLevelUp popup = game.Stage.Find<Tov_Popup_EquipmentLevelUp>()!;
        // The order matters: the paper spear goes in first, so that the brass spear, enough by
        // itself, makes it needless. Pick doesn't say which piece it takes, hence the direct call
        // of SelectItem.
        foreach (int id in (int[])[PaperSpear, BrassSpear])
        {
            popup.SelectItem(User.equipInven.GetItems().First(piece => piece.equipId == id));
        }

        game.Play("wait \"You keep the pieces\"");
        Assert.Equal(BrassSpear, Assert.Single(popup.materialEquip).equipId);
    }

    [Fact]
    public async Task A_failed_upgrade_costs_its_materials_and_does_not_count_for_the_guide()
    {
        // The guide's mission, the number of spare pieces, of which each try takes two, and the gold for the last level of a piece of rank S+.
        const int ThreeUpgrades = 54, Materials = 40, Price = 35_100;
        await using GameRun game = Open(static call =>
        {
            call.GivePiece(LanternSpear).reinforce = 9;
            // Forty pieces last for 20 tries and the gold for 28, so the materials are the limit.
            // At 65 in 100, all 20 tries succeed about once in 5,500 runs.
            Array.ForEach(call.GivePieces(BrassSpear, Materials), static piece => piece.reinforce = 10);
            call.SetAmount(Tov_Property.GoldCoin, 1_000_000);
            call.Get<MissionBook>().guide = ThreeUpgrades;
        });
        Tov_InvenEquipData spear = User.equipInven.GetItems()[0];

        // The last step succeeds in 65 of 100 tries, so the piece is set back until one fails.
        int tries = 0;
        // Goes on as long as a try succeeds, which shows as level 10, and ends at the first
        // failure, which leaves level 9.
        do
        {
            // Sets back the server's record. The guide's count goes back too, as a success before
            // the failure may have raised it.
            game.Change(static call =>
            {
                call.Get<EquipBook>().list[0].reinforce = 9;
                call.Get<MissionBook>().guideCount = 0;
            });
            // The client holds the level as well, so it is set back here to match.
            spear.level = 9;
            game.Play($"""
                tap upgrade
                {Times(2, Pick)}
                wait "Careful!"
                tap forgeIt
                wait "used up"
                tap ok
                gone "used up"
                tap ok
                sleep 0.5
                """);
            tries++;
        }
        while (spear.level == 10);

        // If the second try is the one that fails, 41 - 4 = 37 pieces and 1,000,000 - 70,200 =
        // 929,800 gold are left.
        game.Play($"""
            tap cancel
            expect total {1 + Materials - (2 * tries)}/100
            """);
        Assert.Equal(1_000_000 - (Price * tries), User.Amount(Tov_Property.GoldCoin));
        // The last pass set the count to 0 before its failed try, so another number could only
        // come from that failure.
        Assert.Equal(0, game.Read(static call => call.Get<MissionBook>().guideCount));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Worn_and_locked_pieces_and_those_of_rank_S_plus_are_not_combined()
    {
        await using GameRun game = Open(static call =>
        {
            call.GivePiece(PaperTunic);
            call.GivePiece(PaperSabre, call.Cinder());
            call.GivePiece(PaperSabre).is_lock = 1;
            call.GivePiece(LanternSpear);
        });
        game.Play("""
            tap combineTab
            tap combine
            wait "Choose the materials first."
            """);
        Assert.Equal([PaperTunic], Listed("spares"));
    }

    [Fact]
    public async Task Five_pieces_of_a_rank_combine_and_a_full_gauge_makes_the_next_rank_sure()
    {
        // Rank D has a full gauge.
        await using GameRun game = Open(static call =>
        {
            call.GivePieces(PaperSpear, 5);
            call.GivePieces(PaperTunic, 5);
            // These are picked only to see their outcome, S~S+, and then put back. They stay to
            // the end and make up, with the two new pieces, the total of 7.
            call.GivePieces(BrassSpear, 5);
            // Index 0 is rank D, and 3 fills its gauge. The first combination empties it, and the
            // second brings it to 1.
            call.Get<Composition>().equipment[0] = 3;
        });

        // Of the fifteen pieces ten are combined, and two come out.
        game.Play($"""
            tap combineTab
            tap spares/equip{BrassSpear}
            {Times(4, PickSpare)}
            tap combine
            expect outcome S~S+ rank
            tap cancel
            {Times(4, "tap spares/picked")}
            tap slot0/pick
            # The other ranks have come back into the list, where a press counts after a moment.
            sleep 0.5
            {Times(5, PickSpare)}
            expect mileage/gauge 3/3
            tap combine
            expect outcome C-rank
            tap ok
            wait "C-rank"
            tap prize/ok
            expect mileage/gauge 0/3
            {Times(5, PickSpare)}
            tap combine
            expect outcome D~C-rank
            tap ok
            tap prize/ok
            expect mileage/gauge 1/3
            expect total 7/100
            """);
        Assert.True(User.missionManager.GetMissionData(MissionSheet.Weekly, CombineMission)!.rewardEnable);
        game.AssertMatchesServer();
    }
}
