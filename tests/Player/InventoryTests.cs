using Hollin.TovRPG;
using Xunit;

namespace Tests.Player;

public sealed class InventoryTests : IDisposable
{
    private readonly PlayerStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_second_entry_with_the_same_key_changes_at_most_the_count()
    {
        Tov_Inventory_Hero heroes = stage.Player.heroInven;
        heroes.AddItem(new() { invenKey = 7, count = 1, heroId = 1001 }, countup: false);
        heroes.AddItem(new() { invenKey = 7, count = 2, heroId = 1002 }, countup: false);
        Assert.Equal((1, 1001), (heroes.GetItem(7)!.count, heroes.GetItem(7)!.heroId));
        heroes.AddItem(new() { invenKey = 7, count = 2 }, countup: true);
        Assert.Equal(3, heroes.GetItem(7)!.count);

        // The key 0 stands for nobody.
        heroes.AddItem(new() { invenKey = 0, heroId = 1003 }, countup: false);
        Assert.Null(heroes.GetItem(0));
    }

    [Fact]
    public void Every_item_has_a_stack_even_if_the_player_has_none_of_it()
    {
        Tov_Inventory_Item items = stage.Player.itemInven;
        const int GoldBuster = (int)Tov_Property.GoldBuster, Elixir = (int)Tov_Property.Upgrade_1;
        Assert.Equal((0, Tov_Property.GoldBuster), (items.GetItem(GoldBuster)!.count, items.GetItem(GoldBuster)!.itemId));

        // Asking for it has made the stack. The id 0 is no item.
        Assert.Equal(1, items.Count);
        Assert.Null(items.GetItem(0));
        items.AddItemCount(Elixir, 5);
        items.AddItemCount(Elixir, 5);
        Assert.Equal(10, items.GetItem(Elixir)!.count);
    }

    [Fact]
    public void Old_friends_are_the_best_copies_that_the_player_has()
    {
        // Of the four friends in the table the player has the first one, in two copies that are equally good. There is no second friend, and the player
        // doesn't have the others.
        const int NoFriend = -1, Missing = 0;
        Tov_Inventory_Hero heroes = stage.Player.heroInven;
        heroes.AddItem(new() { invenKey = 1, heroId = 1001 }, countup: false);
        heroes.AddItem(new() { invenKey = 2, heroId = 1002, grade = 2 }, countup: false);
        heroes.AddItem(new() { invenKey = 3, heroId = 1002, grade = 2 }, countup: false);
        heroes.SetRelationInfo();
        Assert.Equal([2, NoFriend, Missing, Missing], heroes.GetItem(1)!.relationShip);

        // Of overpowered copies the later one counts.
        heroes.AddItem(new() { invenKey = 4, heroId = 1002, grade = 1, overpower = 2 }, countup: false);
        heroes.AddItem(new() { invenKey = 5, heroId = 1002, grade = 1, overpower = 2 }, countup: false);
        heroes.SetRelationInfo();
        Assert.Equal(5, heroes.GetItem(1)!.relationShip[0]);
        Assert.Equal(Enumerable.Repeat(NoFriend, 4), heroes.GetItem(2)!.relationShip);
    }

    [Fact]
    public void Heroes_can_be_sorted_by_grade_by_rarity_or_with_the_free_ones_first()
    {
        // The first and the third one are in use.
        Tov_Inventory_Hero heroes = stage.Player.heroInven;
        heroes.AddItem(new() { invenKey = 1, battlePoint = 50, grade = 1, worth = 3, isEquiped_war = true }, countup: false);
        heroes.AddItem(new() { invenKey = 2, battlePoint = 90, grade = 1, worth = 2 }, countup: false);
        heroes.AddItem(new() { invenKey = 3, battlePoint = 10, grade = 0, worth = 4, isExplore = true }, countup: false);
        heroes.AddItem(new() { invenKey = 4, battlePoint = 20, grade = 2, worth = 1 }, countup: false);

        // True gives the highest first.
        int[] Order(int type, bool ascend) => [.. heroes.GetItemsSort(type, ascend).Select(static hero => hero.invenKey)];
        Assert.Equal([1, 2, 3, 4], Order(InventoryOrder.AsTheyCame, ascend: true));
        Assert.Equal([3, 2, 1, 4], Order(InventoryOrder.ByGrade, ascend: false));
        Assert.Equal([3, 1, 2, 4], Order(InventoryOrder.ByRarity, ascend: true));
        Assert.Equal([4, 2, 3, 1], Order(InventoryOrder.ByUse, ascend: false));
        Assert.Equal([1, 3, 2, 4], Order(InventoryOrder.ByUse, ascend: true));
    }

    /// <summary>
    /// A piece has two values, and two levels for each further option: piece 501 has one of them. With all five it has ten levels. A piece that stands in no
    /// table keeps the value of 1 that it came with.
    /// </summary>
    [Theory]
    [InlineData(501, 2, 0, 2, 40)]
    [InlineData(502, 10, 3, 1, 30)]
    [InlineData(999, 0, 0, 0, 1)]
    public void Equipment_takes_over_what_the_table_says(int id, int maxLevel, int type, int grade, float attack)
    {
        Errors.Allow("Equipment 999 stands in no table");
        Tov_Inventory_Equip equipment = stage.Player.equipInven;
        equipment.SetItem(new() { invenKey = 1, equipId = id, value = [1, 2, 3, 0, 0, 0, 0] });
        Tov_InvenEquipData piece = equipment.GetItem(1)!;
        Assert.Equal((maxLevel, type, grade, attack, 3f), (piece.maxLevel, piece.type, piece.grade, piece.value[0], piece.value[2]));
    }

    [Fact]
    public void A_troops_level_sets_its_unit_its_price_and_its_strength()
    {
        Errors.Expect("GetSoldierUpData level 50");
        const int Swords = 0;
        var soldiers = new Tov_UserSoldiers();

        // A troop without soldiers has level -1. It begins at level 0.
        soldiers.SetSoldierOption(Swords, level: -1);
        Tov_UserSoldierData troop = soldiers.GetUserSoldier(Swords);

        // The table's row has the values 40, 7 and 12. The first belongs to option 1, the second to none, and the third to option 2. The third is also the
        // unit's id, which has the last place here.
        Assert.Equal([40, 12, 0, 12], troop.optionValue);
        Assert.Equal(
            new { soldierId = 12, level = 0, cost = 5, time = 1f },
            new { troop.soldierId, troop.level, troop.cost, troop.time });

        // The table has no such level.
        soldiers.SetSoldierOption(Swords, level: 50);
        Assert.Equal(0, troop.level);
        soldiers.SetSoldierCount(Swords, count: 0);
        Assert.Equal(-1, troop.level);
    }
}
