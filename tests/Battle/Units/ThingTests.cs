using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class ThingTests
{
    [Fact]
    public void A_held_touch_breaks_a_ware_which_drops_its_goods_once_and_disappears()
    {
        using var battle = new BattleStage();
        Tov_Ware ware = Make(battle);
        var dropped = new List<Node>();
        ware.health = 25;
        ware.actionItemDrop = dropped.Add;
        battle.Stage.RunFrame();
        battle.Stage.Input.PointerDown(Camera.Main!.WorldToScreen(ware.Node.Position));
        battle.Stage.RunFrame();

        // A held touch takes 10 health in each frame. The third time breaks the ware, and a blow after that has no effect.
        Assert.Equal((25 - 10, false), (ware.health, ware.isDead));
        battle.Stage.RunSeconds(0.1f);
        ware.GetDamage(100);
        Assert.Equal((25 - (3 * 10), 1), (ware.health, dropped.Count));
        battle.Stage.RunSeconds(1.5f);
        Assert.True(ware.Exists());
        battle.Stage.RunSeconds(1);
        Assert.False(ware.Exists());
        Assert.Empty(Tov_MapObjectManager.Instance.GetWares());
    }

    [Fact]
    public void A_unit_breaks_a_ware_in_its_way()
    {
        using var battle = new BattleStage();
        Tov_Ware ware = Make(battle);
        ware.health = 15;
        ware.actionItemDrop = static _ => { };

        // The ware has a radius of 1, and a unit notices it from a distance of 0.9.
        Tov_Soldier unit = battle.Add(Tov_SideLayer.Player, -1.5f);
        battle.Stage.RunFrame();

        // The game's units don't look for wares by themselves at present.
        unit.CheckObject();

        // Each blow takes 10.
        Assert.True(battle.Stage.RunUntil(() => ware.health == 5, frames: 120));
        Assert.True(battle.Stage.RunUntil(() => ware.isDead, frames: 240));
    }

    [Fact]
    public void Each_touch_shakes_coins_off_a_cart_until_it_is_empty()
    {
        using var battle = new BattleStage(mode: Tov_SceneGameType.Scenario);
        Tov_ItemManager drops = Tov_ItemManager.Instance;
        drops.items[Tov_ItemType.GoldCoin] = new Tov_ItemInfo { type = Tov_ItemType.GoldCoin, objectName = "coin" };
        Sprite[] looks = [.. Enumerable.Range(0, 5).Select(static _ => new Sprite { Name = "load", Size = Vector2.One })];
        Node node = battle.Stage.Create("Cart");
        Tov_NPC_Cart cart = node.Add<Tov_NPC_Cart>();
        node.Add<BoxCollider>().Size = new Vector2(3, 2);
        cart.pile = node.AddChild("Load").Add<SpriteView>();
        const int Id = 7;
        cart.ID = Id;
        cart.pileImage = looks;
        (cart.health, cart.touchDmg) = (100, 30);

        // The cart hardly moves, so that it stays under the touches.
        (cart.speed, cart.direction) = (0.01f, -Vector2.UnitX);
        Tov_NPCManager.Instance.AddObject(node);
        cart.SetNPC();
        Assert.False(node.IsActive);
        Tov_NPCManager.Instance.GetNPC(Id)!.Play();
        var seen = new List<int>();
        for (int touch = 0; touch < 6; touch++)
        {
            battle.Stage.Input.PointerDown(Camera.Main!.WorldToScreen(node.Position));
            battle.Stage.RunSeconds(0.15f);
            seen.Add(Array.IndexOf(looks, cart.pile.Sprite));
            battle.Stage.Input.PointerUp(Vector2.Zero);
            battle.Stage.RunFrame();
        }

        // Each touch takes 30 of 100. The pictures show the load in fifths, and the last one stands for less than 20.
        Assert.Equal([1, 2, 4, 4, 4, 4], seen);

        // Three coins fall for each of the four touches that emptied the cart, and none for the last two.
        Assert.Equal(4 * 3, drops.itemList.Count);
        Assert.Equal((0, true), (cart.curHp, cart.dead));
    }

    [Fact]
    public void A_startled_rabbit_moves_its_legs_whenever_it_runs()
    {
        using var battle = new BattleStage();
        Node node = battle.Stage.Create("Rabbit");
        Animator legs = node.AddChild("Model").Add<Animator>();
        Tov_NPC_Rabbit rabbit = node.Add<Tov_NPC_Rabbit>();
        rabbit.speed = 0.1f;
        rabbit.SetNPC();

        // From now on two runs can overlap.
        rabbit.Play();
        var seen = new HashSet<(bool Runs, bool MovesLegs)>();
        for (int frame = 0; frame < 1200; frame++)
        {
            Vector2 before = node.Position;
            battle.Stage.RunFrame();
            seen.Add((node.Position != before, legs.GetFlag("walk")));
        }

        Assert.DoesNotContain((true, false), seen);
        Assert.Contains((false, false), seen);
    }

    [Theory]
    [InlineData(100, 9, Label = "a ware before the first one with a sheet")]
    [InlineData(102, 2, Label = "the second ware with a sheet")]
    [InlineData(500, 9, Label = "a ware after the last one with a sheet")]
    [InlineData(1000, 5, Label = "the number that stands for the last sheet")]
    public void The_drop_table_weighs_what_a_ware_holds(int id, float weight)
    {
        using var battle = new BattleStage();

        // In the table each sheet has its own number as the weight of gold. A ware without a sheet keeps its 9.
        var ware = new Tov_Ware { wareItems = { [Tov_ItemType.GoldCoin] = 9, [Tov_ItemType.Chicken] = 9 } };
        ware.SetData(id, 0);
        Assert.Equal(weight, ware.wareItems[Tov_ItemType.GoldCoin]);
    }

    private static Tov_Ware Make(BattleStage battle)
    {
        battle.Conductor.bInit = true;
        Node place = battle.Stage.Create("Place");
        Tov_MapWarePoint point = place.Add<Tov_MapWarePoint>();
        point.unitId = 101;
        return Tov_MapObjectManager.Instance.Make(point, battle.Stage.Create("Wares"))!.Get<Tov_Ware>()!;
    }
}
