/*
 * Plays the equipment menu by scripts and compares what it shows with the account behind it. A
 * test gives pieces to a new account in the callback of Open, which runs before the game loads
 * that account, and then taps through the menu. The outcome is read from the screen, from the
 * client's User or, through game.Read, from the server. Tests that sell, buy or put on end with
 * AssertMatchesServer. The rolling of extra options needs no menu and runs on a TestServer alone.
 */
using System.Text.RegularExpressions;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Heroes;
using Tests.Server;
using Xunit;
using static Tests.Equipment.EquipGame;

namespace Tests.Equipment;

public sealed class InventoryTests
{
    [Fact]
    public async Task A_worn_piece_leads_the_list_and_then_the_higher_rank()
    {
        await using GameRun game = Open(static call =>
        {
            // The pieces come in the reverse of the expected order, so a list in order of arrival
            // would fail. The plate has rank 2 and both weapons have rank 0, so only being worn
            // brings the sabre to the front.
            call.GivePiece(PaperSpear);
            call.GivePiece(FeltPlate);
            call.GivePiece(PaperSabre, call.Cinder());
        });
        Assert.Equal([PaperSabre, FeltPlate, PaperSpear], Listed("pieces"));
    }

    [Fact]
    public async Task A_tab_lists_one_kind_and_chooses_its_first_piece()
    {
        await using GameRun game = Open(static call =>
        {
            call.GivePiece(PaperSabre, call.Cinder());
            call.GivePiece(FeltPlate);
        });
        // The worn sabre is chosen at first, hence the wearer. The ring tab is empty and shows
        // that nothing is chosen. The script never taps the plate itself, so its details prove
        // that the tab chose it, and the wearer goes since nobody has it on.
        game.Play("""
            wait wearer
            tap rings
            expect listed 0/100
            wait none
            tap armours
            expect listed 1/100
            expect details/name Felt breastplate
            gone wearer
            """);
    }

    [Fact]
    public async Task A_piece_is_new_until_it_is_chosen_or_the_menu_closes()
    {
        await using GameRun game = Open(static call =>
        {
            // This piece leads the list and is chosen when the menu opens, so both new pieces are
            // still new when the script begins.
            call.GivePiece(PaperSabre, call.Cinder());
            call.GivePiece(PaperSpear).is_new = 1;
            call.GivePiece(FeltPlate).is_new = 1;
        });

        // The book has a reward for each of the three pieces, whether they are new or not.
        game.Play("""
            expect bookMark 3
            tap armours
            sleep 0.2
            """);
        // Opening the armour tab chose the plate, which is enough to clear its mark on the server.
        // The spear was listed but not chosen.
        Assert.Equal([PaperSpear], game.Read(NewPieces));

        game.Play("""
            tap home
            wait guideMission
            sleep 0.2
            """);
        // The spear was never chosen, so leaving the menu must have cleared its mark, both in the
        // client's count and on the server.
        Assert.Equal(0, EquipmentRedMarks.NewPieces);
        Assert.Empty(game.Read(NewPieces));
    }

    [Fact]
    public async Task Only_a_spare_piece_is_sold()
    {
        await using GameRun game = Open(static call =>
        {
            call.GivePiece(PaperSabre, call.Cinder());
            call.GivePiece(PaperSpear);
            // Starting from nothing makes the gold at the end equal to the price of the one sale.
            call.SetAmount(Tov_Property.GoldCoin, 0);
        });
        // The worn sabre is chosen first and is refused. The first tap on lockPiece locks the
        // spear and the second unlocks it. Of the two offers that follow, one is cancelled, so
        // only the last may sell.
        game.Play("""
            tap sell
            wait "A hero has this equipped"
            tap ok
            tap pieces/equip10002
            tap lockPiece
            tap sell
            wait "Locked equipment"
            tap ok
            tap lockPiece
            tap sell
            tap cancel
            tap sell
            wait "Sell for 150 gold?"
            tap ok
            expect total 1/100
            """);
        Assert.Equal(150, User.Amount(Tov_Property.GoldCoin));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Gems_buy_room_for_more_pieces()
    {
        // The account has exactly the price of ten more slots, so the sale has to take all of it.
        await using GameRun game = Open(static call => call.SetAmount(Tov_Property.Gem, 50));
        game.Play("""
            tap swords
            tap expand
            tap ok
            wait "110 slots"
            expect listed 0/110
            """);
        Assert.Equal(0, User.Amount(Tov_Property.Gem));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_heros_slot_lists_the_free_pieces_that_fit_and_what_helps_the_hero_most_comes_first()
    {
        // The spear is given before the sabre, so the order of arrival can't produce the expected
        // list.
        await using GameRun game = Open(static call =>
        {
            // Both weapons have the same rank, and the sabre has Cinder's element.
            call.GivePiece(PaperSpear).element = 1;
            call.GivePiece(PaperSabre).element = 0;
            call.GivePiece(PaperTunic);
            // By its rank of 4 this spear would lead the list, but another hero wears it. The
            // tunic is missing too, since it is no weapon.
            call.GivePiece(BrassSpear, call.Get<HeroBook>().list.First(static other => other.hero != HeroGame.Cinder));
        }, place: "heroes");
        game.Play("""
            tap hero1001
            tap weapon
            tap putOn
            wait "Choose something to equip."
            """);
        Assert.Equal([PaperSabre, PaperSpear], Listed("pieces"));
    }

    [Fact]
    public async Task A_piece_that_is_put_on_counts_at_once_and_gives_what_was_promised()
    {
        int key = 0;
        await using GameRun game = Open(call =>
        {
            // The callback has run by the time Open returns, so the key is known when the hero is
            // looked up below.
            key = call.Cinder().key;
            call.GivePiece(PaperSabre).element = 0;
            call.GivePiece(PaperSpear).element = 1;
            call.GivePiece(PaperRing).element = 0;
        }, place: "heroes");
        Tov_InvenHeroData cinder = User.heroInven.GetItem(key)!;
        Assert.Equal(HeroGame.CinderPower(), cinder.battlePoint);

        // Both weapons give an attack of 8. The sabre gives a fifth more, since it has Cinder's element. The page cuts the decimals off, and so does the promise.
        game.Play("""
            tap hero1001
            tap weapon
            tap pieces/equip10001
            expect details/kind Weapon · For any hero · Same element +20%
            expect gift "Cinder gets: Attack +9"
            tap putOn
            gone putOn
            expect attack/plus +9
            """);
        // Power counts the full 9.6, which is 8 and a fifth of it, and not the 9 on the page. The
        // hero object is the one fetched before, so the change has to reach it without another
        // lookup.
        Assert.Equal(HeroGame.CinderPower(attack: 9.6f), cinder.battlePoint);

        // The ring adds 3.6 to the 9.6 of the sabre. That makes 13 on the page, which is 4 more than before.
        game.Play("""
            tap ring
            tap pieces/equip40001
            expect gift "Cinder gets: Attack +4 · Health +14"
            tap putOn
            gone putOn
            expect attack/plus +13
            expect health/plus +14
            """);

        // The slot opens with the worn sabre chosen, hence the refusal. The spear then takes its
        // place in one step. It has another element and gives a plain 8, which with the ring's 3.6
        // makes 11.6, shown as 11.
        game.Play("""
            tap weapon
            tap putOn
            wait "Already equipped."
            tap pieces/equip10002
            expect gift "Power 202 → 200"
            tap putOn
            gone putOn
            expect attack/plus +11
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public void Each_extra_option_of_each_piece_is_rolled_within_the_range_of_the_table()
    {
        using var server = new TestServer(withContent: true);
        server.Touch(server.JoinGrown(0), static call =>
        {
            // Each option id leads to an array with one usual value for each grade.
            Dictionary<int, float[]> values = call.Table<OptionValue>().Rows().ToDictionary(static row => row.id, static row => row.value);
            foreach (CollectionBookData.Param entry in call.Data.GetCollectionBookData(CollectionBookData.Equipment))
            {
                TreasureData.Param piece = call.Data.GetTreasureData(entry.id)!;
                float[] rolled = Tov_InvenEquipData.From(RandomRewards.Roll(piece, call)).value;
                // The places before BaseOptions aren't extra options, so they are left out. An
                // option without a row in the table counts as 0 and must roll as good as nothing.
                for (int place = Tov_InvenEquipData.BaseOptions; place < piece.option.Length; place++)
                {
                    // A piece may have up to a fifth more or less than the table says, and large values are whole numbers.
                    float usual = values.GetValueOrDefault(piece.option[place])?[piece.grade] ?? 0;
                    // Rounding can carry a value just past the fifth. A usual 10 may give 7.5 to
                    // 12.5, and a usual 0.25 may give 0.195 to 0.305.
                    float rounding = usual < 1 ? 0.005f : 0.5f;
                    Assert.InRange(rolled[place], (0.8f * usual) - rounding, (1.2f * usual) + rounding);
                }
            }
        });
    }

    [Fact]
    public async Task Options_are_written_as_numbers_or_percentages_and_open_by_level()
    {
        // The plate has three extra options. At level 3 the first one is open.
        await using GameRun game = Open(static call => call.GivePiece(FeltPlate).reinforce = 3);
        EquipOptionLines lines = NodeFinder.Find(game.Stage, "details")!.Get<EquipDetails>()!.options;
        // Lines that the piece doesn't need are inactive and would spoil the count.
        string[] shown = [.. lines.optionDesc.Where(static line => line.Node.IsActive).Select(static line => line.Value)];

        // Each line begins with the level that opens its option.
        Assert.Equal(3, shown.Length);
        // The value is a plain number, and a second decimal may be missing. The defence below is a
        // percentage with exactly two decimals.
        Assert.Contains(shown, static line => Regex.IsMatch(line, @"^\+\d Knock.*: 0\.[23]\d?$"));
        Assert.Contains(shown, static line => Regex.IsMatch(line, @"^\+\d Base defence: up to \d+\.\d\d%$"));
        // The first two lines lie on either side of level 3, so one has the open colour and the
        // next the locked one.
        Assert.Equal((lines.unlockedColour, lines.lockedColour), (lines.optionDesc[0].Colour, lines.optionDesc[1].Colour));
    }

    /// <summary>The kinds of the pieces that the server marks as new.</summary>
    private static int[] NewPieces(Call call) =>
        [.. call.Get<EquipBook>().list.Where(static piece => piece.is_new > 0).Select(static piece => piece.equip_tid)];
}
