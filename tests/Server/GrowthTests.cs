using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>Raises heroes, equipment and lanterns, by the game's own tables.</summary>
public sealed class GrowthTests : IDisposable
{
    /// <summary>The id of a hero, and the key of the copy that a new player has.</summary>
    private const int Cinder = 1001, FirstHero = 1;

    /// <summary>What the player has at first: the gifts of a new account, and what the constructor adds.</summary>
    private const int Gold = 3000 + 97_000, Elixir = 100 + 1000, Materials = 1000;

    private readonly TestServer server = new(withContent: true);
    private readonly int player;

    public GrowthTests()
    {
        player = server.Join("7", "Cinder");
        server.Touch(player, static (Bag bag, Call _) =>
        {
            for (Tov_Property item = Tov_Property.Upgrade_1; item <= Tov_Property.Equip_Material_4; item++)
            {
                bag.Add(item, 1000);
            }

            bag.Add(Tov_Property.GoldCoin, 97_000);
        });
        Assert.Equal(4, State.UserGeneral.Length);
    }

    private Tov_UserGame.ResultInfo State => server.Load(player);

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_hero_grows_to_the_end_of_the_grade_and_is_then_promoted()
    {
        int stones = State.UserItem.Single(static item => item.item_key == (int)Tov_Property.Promotion_1).item_count;
        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_LEVEL, Promote().Result);
        Tov_NetLevelUp.ResultInfo grown = LevelUp(FirstHero, 999).Answer;
        int spent = Elixir - grown.item_cnt;

        // The first grade ends on level 10. Each point of experience has cost a drop of elixir and a piece of gold.
        Assert.Equal((10, spent, Gold - spent), (grown.general_info!.user_general_lv, grown.general_info.user_general_lv_exp, grown.now_money));
        Assert.Equal(Tov_NetErrorCode.ALREADY_MAX_LV, LevelUp(FirstHero, 1).Result);

        // Less than one drop can't raise anybody, and is answered as if the hero could take no more.
        Assert.Equal(Tov_NetErrorCode.ALREADY_MAX_LV, LevelUp(hero: 2, -5).Result);

        Tov_NetGradeUp.ResultInfo promoted = Promote().Answer;
        Assert.Equal((1, 10), (promoted.general_info!.user_general_grade, promoted.general_info.user_general_lv));
        Assert.InRange(promoted.general_info.battle_point, grown.general_info.battle_point + 1, int.MaxValue);
        Assert.InRange(promoted.item_list[0].item_count, 900, stones - 1);

        (int Result, Tov_NetLevelUp.ResultInfo Answer) LevelUp(int hero, int elixir) =>
            server.Ask(new Tov_NetLevelUp { data = { general_idx = hero, material_cnt = elixir } }, player);

        (int Result, Tov_NetGradeUp.ResultInfo Answer) Promote()
        {
            var price = new UserItemData { item_key = (int)Tov_Property.Promotion_1, item_count = 5 };
            return server.Ask(new Tov_NetGradeUp { data = { general_idx = FirstHero, material_list = [price] } }, player);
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
        Assert.Equal((made.is_success ? 2 : 1, 1), (made.general_info!.user_general_rare, made.general_compose_c_mileage));
        int[] left = [1, 2, 3, 4, copies[0], made.general_info.user_general_idx];
        Assert.Equal(left, State.UserGeneral.Select(static hero => hero.user_general_idx));

        (int Result, Tov_NetHeroComposition.ResultInfo Answer) Compose(int[] heroes) =>
            server.Ask(new Tov_NetHeroComposition { data = { rare = 1, general_list = heroes } }, player);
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
    public void Equipment_is_made_worn_upgraded_and_sold()
    {
        TreasureUp.Param prices = server.Touch(player, static (EquipBook _, Call call) => Smithy.Prices(grade: 0, call));
        int gold = Gold - (10 * prices.makeCost);
        int power = State.UserGeneral[0].battle_point;
        Tov_NetEquipMake.ResultInfo made = Make(10, Tov_Property.Equip_Material_0).Answer;
        Assert.Equal(10, made.equip_list.Length);
        Assert.Equal((Materials - (10 * prices.material), gold), (made.user_item!.item_count, made.now_money));
        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_MATERIALS, Make(1, Tov_Property.Equip_Material_4 + 1).Result);

        UserEquipData piece = made.equip_list[0];
        int kind = server.Touch(player, (EquipBook book, Call call) => book.Require(piece.idx, call).Row.type);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Equip(piece.idx, (kind % 4) + 1, FirstHero).Result);
        Assert.InRange(Equip(piece.idx, kind, FirstHero).Answer.battle_point, power + 1, int.MaxValue);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Equip(piece.idx, kind, 2).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, server.Ask(new Tov_NetEquipSell { data = { equip_idx_list = [piece.idx] } }, player).Result);

        // An upgrade uses up two pieces of the same kind. That to the first level never fails.
        int[] others = server.Touch(player, (EquipBook _, Call call) =>
            Enumerable.Range(0, 3).Select(_ => RandomRewards.Piece(grade: 0, kind, call).idx).ToArray());
        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_MATERIALS, Raise(others[..1]).Result);
        Tov_NetEquipLevelUp.ResultInfo raised = Raise(others[..2]).Answer;
        gold -= prices.levelCost[0];
        Assert.Equal((1, 1, gold), (raised.is_success, raised.equip_info!.reinforce, raised.now_money));
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Raise(others[..2]).Result);

        server.Ask(new Tov_NetEquipAllRelease { data = { user_general_idx = FirstHero } }, player);
        Assert.Equal(gold + prices.sellCost, server.Ask(new Tov_NetEquipSell { data = { equip_idx_list = [piece.idx] } }, player).Answer.now_money);

        // Ten were made and three were given. Two were used up, and one was sold.
        Assert.Equal(10 + 3 - 2 - 1, State.UserEquip.Length);

        (int Result, Tov_NetEquipMake.ResultInfo Answer) Make(int count, Tov_Property material) =>
            server.Ask(new Tov_NetEquipMake { data = { cnt = count, item_type = (int)material } }, player);

        (int Result, Tov_NetEquipmentEquip.ResultInfo Answer) Equip(int key, int slot, int hero) =>
            server.Ask(new Tov_NetEquipmentEquip { data = { idx = key, slot = slot, user_general_idx = hero } }, player);

        (int Result, Tov_NetEquipLevelUp.ResultInfo Answer) Raise(int[] usedUp) =>
            server.Ask(new Tov_NetEquipLevelUp { data = { equip_idx = piece.idx, idx_list = usedUp } }, player);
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

    /// <summary>Gives the player copies of a hero, and returns their keys.</summary>
    private int[] Add(int hero, int count) =>
        server.Touch(player, (HeroBook book, Call _) => Enumerable.Range(0, count).Select(_ => book.Add(hero).key).ToArray());
}
