/*
 * Checks what fallen soldiers and boxes leave on the field, and how it is counted. Begin stages a
 * campaign battle with a filled table of item kinds, and hands out the item manager, whose
 * itemList holds what still lies there. The tests drop things through that manager, let the stage
 * run, and compare the list with the totals dropGold, addGold and getItems. Touch plays a finger
 * on the screen, for items that are to be picked up by hand.
 */
using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class DropTests
{
    [Fact]
    public void Coins_fall_to_the_floor_on_either_side_even_if_the_soldier_dies_in_the_air()
    {
        using BattleStage battle = Begin(out Tov_ItemManager drops);
        // This soldier dies standing on the floor at -1. The second one hangs at 5, but its coin
        // has to come down to -1 as well.
        drops.SoldierKillItem(battle.Add(Tov_SideLayer.Enemy, 2, y: -1).Node, height: 0);

        // The shadow of this soldier shows where the floor is.
        Tov_Soldier thrown = battle.Add(Tov_SideLayer.Enemy, 2, y: 5);
        thrown.UnitUIManager!.shadow!.Position = new Vector2(2, -1);
        drops.SoldierKillItem(thrown.Node, height: 0);
        // The coins are kept in an array of their own, because a gathered coin leaves itemList.
        Tov_ItemObject[] coins = [.. drops.itemList.Select(static o => o.Get<Tov_ItemObject>()!)];
        battle.Stage.RunSeconds(2);
        Assert.All(coins, static coin => Assert.Equal((true, -1), (coin.dropDown, coin.Node.Position.Y)));
        // False sorts before true, so this holds only if there are exactly two coins, one to the
        // right of the soldiers' place at 2 and one not.
        Assert.Equal([false, true], coins.Select(static coin => coin.Node.Position.X > 2).Order());
    }

    [Fact]
    public void A_coin_comes_at_once_when_it_is_touched_and_otherwise_by_itself_but_not_during_a_pause()
    {
        using BattleStage battle = Begin(out Tov_ItemManager drops);
        Node soldier = battle.Add(Tov_SideLayer.Enemy, 2).Node;
        drops.SoldierKillItem(soldier, height: 0);
        // Two coins are needed: one is touched, and the other shows what happens without a touch.
        drops.SoldierKillItem(soldier, height: 0);
        battle.Stage.RunSeconds(2);
        // With the clock at scale 0, even five seconds must not bring the coins in.
        battle.Stage.Clock.Scale = 0;
        battle.Stage.RunSeconds(5);
        Assert.Equal(0, drops.dropGold);
        battle.Stage.Clock.Scale = 1;
        Tov_ItemObject[] coins = [.. drops.itemList.Select(static o => o.Get<Tov_ItemObject>()!)];
        Touch(battle, coins[0].Node.Position);
        // The touch must take only the first coin. The second one is still on its own when this is
        // read, and comes during RunUntil.
        Assert.Equal((true, false), (coins[0].getItem, coins[1].getItem));
        Assert.True(battle.Stage.RunUntil(() => drops.itemList.Count == 0));

        // A coin is always worth 10 gold, whatever value the list of drops gives it.
        Assert.Equal((2 * 10, 2 * 10), (drops.dropGold, drops.addGold));
        drops.ClearAll();
        Assert.Equal((0, 0), (drops.dropGold, drops.addGold));
    }

    [Theory]
    [InlineData(Tov_ItemType.Treasure_B, Tov_Property.Equip_Material_2)]
    [InlineData(Tov_ItemType.GradeUp_Total, Tov_Property.Promotion_5)]
    [InlineData(Tov_ItemType.ExpStone_D, Tov_Property.Upgrade_1)]
    public void Rewards_are_kept_for_the_result(Tov_ItemType kind, Tov_Property item)
    {
        using BattleStage battle = Begin(out Tov_ItemManager drops);
        drops.SetBoxItem(kind, battle.Stage.Create("Box"));
        battle.Stage.RunSeconds(5);
        // The whole collection is compared, so the reward must be there once and nothing else
        // beside it.
        Assert.Equal([KeyValuePair.Create((int)item, 1)], drops.getItems);
    }

    [Fact]
    public void What_still_lies_on_the_field_at_a_victory_counts_once()
    {
        using BattleStage battle = Begin(out Tov_ItemManager drops);
        Node box = battle.Stage.Create("Box");
        drops.SetBoxItem(Tov_ItemType.GoldCoin, box);
        drops.SetBoxItem(Tov_ItemType.ExpStone_D, box);
        // No frame has run since the drops, so both are still on the field and only this call can
        // have counted them.
        drops.CountDropsLeft();
        Assert.Equal((10, 1), (drops.dropGold, drops.getItems.GetValueOrDefault((int)Tov_Property.Upgrade_1)));

        // Later both are gathered by themselves.
        battle.Stage.RunSeconds(8);
        // The empty list shows that both items were really gathered, so the unchanged totals below
        // mean that neither was added a second time.
        Assert.Empty(drops.itemList);
        Assert.Equal((10, 1), (drops.dropGold, drops.getItems.GetValueOrDefault((int)Tov_Property.Upgrade_1)));
    }

    [Fact]
    public void A_potion_waits_for_a_touch_and_is_left_behind()
    {
        using BattleStage battle = Begin(out Tov_ItemManager drops);
        battle.UseField(width: 20);
        Tov_Soldier hurt = battle.Add(Tov_SideLayer.Player, -3);
        hurt.status.health = 10;
        drops.HpItem(hurt.Node, Tov_ItemType.Chicken);
        drops.HpItem(hurt.Node, Tov_ItemType.Chicken);
        battle.Stage.RunSeconds(8);
        // Eight seconds are enough for coins and rewards to be gathered by themselves, but both
        // potions still lie there and the health is still 10.
        Assert.Equal((10, 2), (hurt.status.health, drops.itemList.Count));

        // The second potion comes to lie behind the field's end, and disappears.
        drops.itemList[1].Position = new Vector2(15.5f, 0);
        battle.Stage.RunFrame();
        // Single also checks that only the first potion is left.
        Touch(battle, Assert.Single(drops.itemList).Position);

        // The full health is 100.
        Assert.Equal(10 + 50, hurt.status.health);
    }

    [Fact]
    public void A_duel_has_no_coins()
    {
        using BattleStage battle = Begin(out Tov_ItemManager drops);
        // Begin makes a campaign battle, so the mode is changed afterwards.
        battle.Conductor.sceneGameType = Tov_SceneGameType.PVP;
        drops.GoldItem(battle.Stage.Create("Box"), 3, height: 0);
        Assert.Empty(drops.itemList);
    }

    /// <summary>
    /// The pointer needs a frame after going down and another after going up, so that the game sees
    /// both. The place is converted to screen coordinates each time, as the camera may have moved
    /// in between.
    /// </summary>
    private static void Touch(BattleStage battle, Vector2 place)
    {
        battle.Stage.Input.PointerDown(Camera.Main!.WorldToScreen(place));
        battle.Stage.RunFrame();
        battle.Stage.Input.PointerUp(Camera.Main!.WorldToScreen(place));
        battle.Stage.RunFrame();
    }

    /// <summary>A campaign battle with a counter for coins. A potion heals half of the full health.</summary>
    private static BattleStage Begin(out Tov_ItemManager drops)
    {
        var battle = new BattleStage(mode: Tov_SceneGameType.Scenario);
        drops = Tov_ItemManager.Instance;
        foreach (Tov_ItemType kind in Enum.GetValues<Tov_ItemType>())
        {
            // The cases are tried in order, so the coin is taken out first. The second one
            // compares enum values: every other kind below Treasure_D is a potion, and a kind
            // added to the enum falls into a group by its number.
            string name = kind switch
            {
                Tov_ItemType.GoldCoin => "coin",
                < Tov_ItemType.Treasure_D => "potion",
                _ => "reward",
            };
            // The 0.5 is the half of the full health that a potion heals: 50 of 100. Coins ignore
            // it.
            drops.items[kind] = new Tov_ItemInfo { type = kind, value = 0.5f, objectName = name };
        }

        Node screen = battle.Stage.Create("Screen");
        screen.SetActive(false);
        var ui = screen.Add<Tov_ScenarioUI>();
        ui.goldIcon = screen.AddChild("Gold").Add<Picture>();
        battle.Conductor.gameUI = ui;
        battle.Conductor.bInit = true;
        drops.SetEnable(true);
        battle.Stage.RunFrame();
        return battle;
    }
}
