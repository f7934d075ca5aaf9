using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>Raises heroes, equipment and lanterns, by the game's own tables.</summary>
public sealed class GrowthTests : IDisposable
{
    /// <summary>The id of a hero, and the key of the copy that a new player has. The player has three other heroes, with the next keys.</summary>
    private const int Cinder = 1001, FirstHero = 1;

    /// <summary>What the constructor gives the player.</summary>
    private const int MoreGold = 97_000, Materials = 1000;

    /// <summary>What the player has at first, together with the gifts of a new account.</summary>
    private const int Gold = 3000 + MoreGold, Elixir = 100 + Materials;

    /// <summary>A kind of equipment, and the number of the slot in which heroes wear it.</summary>
    private const int Weapon = 1;

    private readonly TestServer server = new(withContent: true);
    private readonly int player;

    public GrowthTests()
    {
        player = server.Join("7", "Cinder");
        server.Touch(player, static (Bag bag, Call _) =>
        {
            for (Tov_Property item = Tov_Property.Upgrade_1; item <= Tov_Property.Equip_Material_4; item++)
            {
                bag.Add(item, Materials);
            }

            bag.Add(Tov_Property.GoldCoin, MoreGold);
        });
    }

    private Tov_UserGame.ResultInfo State => server.Load(player);

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_hero_grows_to_the_end_of_the_grade_and_is_then_promoted()
    {
        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_LEVEL, Promote().Result);
        Tov_NetLevelUp.ResultInfo grown = LevelUp(FirstHero, 999).Answer;
        int spent = Elixir - grown.item_cnt;

        // The first grade ends on level 10. Each point of experience has cost a drop of elixir and a piece of gold.
        UserGeneralData hero = grown.general_info!;
        Assert.Equal((10, spent, Gold - spent), (hero.user_general_lv, hero.user_general_lv_exp, grown.now_money));
        Assert.Equal(Tov_NetErrorCode.ALREADY_MAX_LV, LevelUp(FirstHero, 1).Result);

        // Less than one drop can't raise anybody, and is answered as if the hero could take no more.
        Assert.Equal(Tov_NetErrorCode.ALREADY_MAX_LV, LevelUp(hero: 2, -5).Result);

        Tov_NetGradeUp.ResultInfo promoted = Promote().Answer;
        Assert.Equal((1, 10), (promoted.general_info!.user_general_grade, promoted.general_info.user_general_lv));
        Assert.InRange(promoted.general_info.battle_point, hero.battle_point + 1, int.MaxValue);

        // The table's price has been taken, whatever number of stones the request names.
        int price = server.Touch(player, static (HeroBook heroes, Call call) =>
            call.Data.GetGradeUpParam(HeroBook.WorthOf(heroes.Require(FirstHero), call))!.mcount[0]);
        Assert.Equal(Materials - price, promoted.item_list[0].item_count);

        (int Result, Tov_NetLevelUp.ResultInfo Answer) LevelUp(int hero, int elixir) =>
            server.Ask(new Tov_NetLevelUp { data = { general_idx = hero, material_cnt = elixir } }, player);

        (int Result, Tov_NetGradeUp.ResultInfo Answer) Promote()
        {
            var stones = new UserItemData { item_key = (int)Tov_Property.Promotion_1, item_count = 500 };
            return server.Ask(new Tov_NetGradeUp { data = { general_idx = FirstHero, material_list = [stones] } }, player);
        }
    }

    [Fact]
    public void Overpowering_takes_an_equal_copy_of_the_hero()
    {
        int[] copies = Add(Cinder, 2);

        // The first hero stands in a squad and can't be used up, and nobody can use up itself.
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Overpower(copies[0], FirstHero).Result);
        Assert.Equal(Tov_NetErrorCode.MISMATCH_GRADE, Overpower(copies[0], copies[0]).Result);
        Tov_NetOverPowerUp.ResultInfo stronger = Overpower(FirstHero, copies[0]).Answer;
        Assert.Equal((1, (int)Tov_Property.Promotion_1), (stronger.general_info!.user_general_overpower, stronger.sub_item_type));

        // The second step wants a copy that was overpowered once too.
        Assert.Equal(Tov_NetErrorCode.MISMATCH_GRADE, Overpower(FirstHero, copies[1]).Result);
        Assert.Equal([1, 2, 3, 4, copies[1]], State.UserGeneral.Select(static hero => hero.user_general_idx));

        (int Result, Tov_NetOverPowerUp.ResultInfo Answer) Overpower(int hero, int copy) =>
            server.Ask(new Tov_NetOverPowerUp { data = { general_idx = hero, idx_list = [copy] } }, player);
    }

    [Fact]
    public void Five_heroes_who_are_free_make_a_new_one()
    {
        int[] copies = Add(Cinder, 6);
        server.Ask(new Tov_NetHeroLock { data = { user_general_idx = copies[0], is_lock = 1 } }, player);

        // One of them is locked, one comes twice, and four are too few.
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Compose(copies[..5]).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Compose([copies[1], copies[1], copies[2], copies[3], copies[4]]).Result);
        Assert.Equal(Tov_NetErrorCode.MISMATCH_RARE, Compose(copies[1..5]).Result);
        Tov_NetHeroComposition.ResultInfo made = Compose(copies[1..6]).Answer;

        // Chance decides whether the new hero is rarer. Each attempt fills the gauge by one.
        Assert.Equal((made.is_success ? 2 : 1, 1), (made.general_info!.user_general_rare, made.general_compose_c_mileage));
        int[] left = [1, 2, 3, 4, copies[0], made.general_info.user_general_idx];
        Assert.Equal(left, State.UserGeneral.Select(static hero => hero.user_general_idx));

        (int Result, Tov_NetHeroComposition.ResultInfo Answer) Compose(int[] heroes) =>
            server.Ask(new Tov_NetHeroComposition { data = { rare = 1, general_list = heroes } }, player);
    }

    [Fact]
    public void None_of_the_combined_heroes_comes_back()
    {
        // There are twelve heroes of rank S, and five of them make another one of the same rank.
        const int RankS = 4, Attempts = 10;
        int[] five = [1008, 1012, 1014, 2008, 2009];
        for (int attempt = 0; attempt < Attempts; attempt++)
        {
            var combine = new Tov_NetHeroComposition { data = { rare = RankS, general_list = [.. five.SelectMany(hero => Add(hero, 1))] } };
            Assert.DoesNotContain(server.Ask(combine, player).Answer.general_info!.general_key, five);
        }
    }

    [Fact]
    public void A_hero_who_retires_leaves_something_behind()
    {
        var retire = new Tov_NetDecomposition { data = { general_key_list = Add(Cinder, 1) } };
        Tov_NetDecomposition.ResultInfo left = server.Ask(retire, player).Answer;
        Assert.NotEmpty(left.item);
        Assert.All(left.item, static item => Assert.InRange(item.item_count, 1, int.MaxValue));
        Assert.Equal([1, 2, 3, 4], State.UserGeneral.Select(static hero => hero.user_general_idx));
    }

    /// <summary>Screens don't offer these heroes, so only a client that isn't the game's own asks for it.</summary>
    [Fact]
    public void Overpowered_heroes_and_those_of_the_top_rarity_neither_retire_nor_are_combined()
    {
        const int TopHero = 1020, TopRarity = 5;
        int[] overpowered = Add(Cinder, 5), top = Add(TopHero, 5);
        server.Touch(player, (HeroBook book, Call _) => book.Require(overpowered[0]).overpower = 1);
        int owned = State.UserGeneral.Length;
        foreach ((int[] heroes, int rarity) in new[] { (overpowered, 1), (top, TopRarity) })
        {
            Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, server.Ask(new Tov_NetDecomposition { data = { general_key_list = heroes[..1] } }, player).Result);
            Assert.NotEqual(
                Tov_NetErrorCode.SUCCESS,
                server.Ask(new Tov_NetHeroComposition { data = { rare = rarity, general_list = heroes } }, player).Result);
        }

        Assert.Equal(owned, State.UserGeneral.Length);

        // Those beside them are free to go.
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetDecomposition { data = { general_key_list = overpowered[1..] } }, player).Result);
    }

    [Fact]
    public void A_full_gauge_makes_the_next_rarity_sure()
    {
        // The gauge of rarity 1 is full at 5.
        server.Touch(player, static (Composition composition, Call _) => composition.heroes = [0, 5, 0, 0]);
        var combine = new Tov_NetHeroComposition { data = { rare = 1, general_list = Add(Cinder, 5) } };
        Tov_NetHeroComposition.ResultInfo made = server.Ask(combine, player).Answer;
        Assert.True(made.is_success);
        Assert.Equal((2, 0), (made.general_info!.user_general_rare, made.general_compose_c_mileage));
    }

    [Fact]
    public void Equipment_is_made_from_materials_and_gold()
    {
        const int Count = 10;
        const Tov_Property NoMaterial = Tov_Property.Equip_Material_4 + 1;
        TreasureUp.Param prices = Prices();
        Tov_NetEquipMake.ResultInfo made = Make(Count, Tov_Property.Equip_Material_0).Answer;
        Assert.Equal(Count, made.equip_list.Length);
        Assert.Equal(
            (Materials - (Count * prices.material), Gold - (Count * prices.makeCost)),
            (made.user_item!.item_count, made.now_money));
        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_MATERIALS, Make(1, NoMaterial).Result);
        Assert.Equal(Count, State.UserEquip.Length);

        (int Result, Tov_NetEquipMake.ResultInfo Answer) Make(int count, Tov_Property material) =>
            server.Ask(new Tov_NetEquipMake { data = { cnt = count, item_type = (int)material } }, player);
    }

    [Fact]
    public void A_piece_strengthens_the_hero_who_wears_it_and_is_sold_only_when_nobody_does()
    {
        int power = State.UserGeneral[0].battle_point;
        int piece = AddWeapons(1)[0];
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Wear(piece, slot: Weapon + 1, FirstHero).Result);
        Assert.InRange(Wear(piece, slot: Weapon, FirstHero).Answer.battle_point, power + 1, int.MaxValue);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Wear(piece, slot: Weapon, hero: FirstHero + 1).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Sell().Result);

        server.Ask(new Tov_NetEquipAllRelease { data = { user_general_idx = FirstHero } }, player);
        Assert.Equal(Gold + Prices().sellCost, Sell().Answer.now_money);
        Assert.Empty(State.UserEquip);

        (int Result, Tov_NetEquipSell.ResultInfo Answer) Sell() => server.Ask(new Tov_NetEquipSell { data = { equip_idx_list = [piece] } }, player);
    }

    [Fact]
    public void An_upgrade_uses_up_two_pieces_of_the_same_kind()
    {
        // The first piece is worn, which doesn't matter. The upgrade to the first level never fails.
        int[] pieces = AddWeapons(4);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Wear(pieces[0], slot: Weapon, FirstHero).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_MATERIALS, Raise(pieces[1..2]).Result);
        Tov_NetEquipLevelUp.ResultInfo raised = Raise(pieces[1..3]).Answer;
        Assert.Equal((1, 1, Gold - Prices().levelCost[0]), (raised.is_success, raised.equip_info!.reinforce, raised.now_money));

        // The two are gone.
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Raise(pieces[1..3]).Result);
        Assert.Equal([pieces[0], pieces[3]], State.UserEquip.Select(static piece => piece.idx));

        (int Result, Tov_NetEquipLevelUp.ResultInfo Answer) Raise(int[] usedUp) =>
            server.Ask(new Tov_NetEquipLevelUp { data = { equip_idx = pieces[0], idx_list = usedUp } }, player);
    }

    [Fact]
    public void The_collection_book_pays_once_for_each_hero_that_the_player_has_had()
    {
        Tov_NetHeroCollectionList.ResultInfo book = server.Ask(new Tov_NetHeroCollectionList(), player).Answer;
        Assert.Equal([Cinder, 3001, 2005, 2017], book.UserGeneralBook.Select(static entry => entry.general_key));
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Claim(Cinder));
        Assert.Equal(Tov_NetErrorCode.ALREADY_REWARD, Claim(Cinder));
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, Claim(1002));
        Assert.Single(server.Ask(new Tov_NetMailboxList(), player).Answer.UserMailBox);

        int Claim(int hero) => server.Ask(new Tov_NetHeroCollectionReward { data = { idx = hero } }, player).Result;
    }

    [Fact]
    public void Lanterns_are_raised_for_items_and_give_them_back_when_they_are_reset()
    {
        server.Touch(player, static (Bag bag, Call _) => bag.Add(Tov_Property.Rice, 10));

        // A lantern begins at level 1. Each of the first two steps costs two of the items, and the first reset nothing.
        Assert.Equal(8, Up(Tov_Element.WATER).Answer.user_item!.item_count);
        Assert.Equal((3, 6), (Up(Tov_Element.WATER).Answer.water, State.UserItem[0].item_count));
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Up(Tov_Element.DARK + 1).Result);
        Tov_NetFlyShipSkillReset.ResultInfo reset = server.Ask(new Tov_NetFlyShipSkillReset(), player).Answer;

        // The player has all ten items again, and still the 300 gems of a new account.
        Assert.Equal((10, 1, 300), (reset.total_cnt, reset.element_init_cnt, reset.money_cnt));
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, server.Ask(new Tov_NetFlyShipSkillReset(), player).Result);

        (int Result, Tov_NetFlyShipSkillUp.ResultInfo Answer) Up(Tov_Element element) =>
            server.Ask(new Tov_NetFlyShipSkillUp { data = { type = (int)element } }, player);
    }

    /// <summary>What the commonest equipment costs.</summary>
    private TreasureUp.Param Prices() => server.Touch(player, static call => Smithy.Prices(grade: 0, call));

    private (int Result, Tov_NetEquipmentEquip.ResultInfo Answer) Wear(int piece, int slot, int hero) =>
        server.Ask(new Tov_NetEquipmentEquip { data = { idx = piece, slot = slot, user_general_idx = hero } }, player);

    /// <summary>Gives the player some of the commonest weapons, and returns their keys.</summary>
    private int[] AddWeapons(int count) => server.Touch(player, call =>
        Enumerable.Range(0, count).Select(_ => call.GiveEquipment(grade: 0, Weapon).idx).ToArray());

    /// <summary>Gives the player copies of a hero, and returns their keys.</summary>
    private int[] Add(int hero, int count) =>
        server.Touch(player, (HeroBook book, Call _) => Enumerable.Range(0, count).Select(_ => book.Add(hero).key).ToArray());
}
