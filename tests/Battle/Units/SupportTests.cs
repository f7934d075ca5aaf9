using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

/// <summary>Soldiers who help their side instead of fighting.</summary>
public sealed class SupportTests
{
    [Fact]
    public void A_drum_lowers_the_other_sides_defence_while_it_stands_and_plays()
    {
        using var battle = new BattleStage();
        Tov_Soldier drummer = battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Drummer);
        Tov_Soldier friend = battle.Add(Tov_SideLayer.Player, 3);
        Tov_Soldier enemy = battle.Add(Tov_SideLayer.Enemy, 20, numbers: static status => status.defence = 0.5f);
        drummer.sfsm.SetCurState("Idle");
        battle.Stage.RunSeconds(0.5f);
        Assert.Equal((0.4f, 0), (enemy.status.defence, friend.status.defence));

        // The army goes on: the drummer runs after it, and plays again once it is there.
        friend.Node.Position = new Vector2(24, 0);
        battle.Stage.RunSeconds(0.2f);
        Assert.Equal(0.5f, enemy.status.defence);
        Assert.True(battle.Stage.RunUntil(() => enemy.status.defence < 0.5f, frames: 600));
        Assert.InRange(drummer.Node.Position.X, 10, 20);
        drummer.GetDamage(1000);
        Assert.Equal(0.5f, enemy.status.defence);

        // A beat that a dead drummer had begun has no effect.
        drummer.Strike();
        Assert.Equal(0.5f, enemy.status.defence);
    }

    [Fact]
    public void A_healer_goes_to_the_nearest_wounded_friend_unless_a_ware_stands_behind_that_friend()
    {
        using var battle = new BattleStage();
        Tov_Soldier healer = battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Healer);
        Tov_Soldier farFriend = battle.Add(Tov_SideLayer.Player, -12);
        Tov_Soldier friend = battle.Add(Tov_SideLayer.Player, 6);
        farFriend.status.health = friend.status.health = 75;

        // A healer hesitates while a ware is the next thing beyond the friend. Stages are balanced with that.
        Node ware = battle.Stage.Create("Ware");
        ware.Position = new Vector2(9, 0);
        ware.Layer = BattleLayers.Ware;
        ware.Add<BoxCollider>();
        healer.sfsm.SetCurState("Idle");
        battle.Stage.RunSeconds(1);
        Assert.Null(healer.targetObject);
        ware.Destroy();

        // Without the ware it goes. It stops as soon as the friend, at 6, is within its reach.
        Assert.True(battle.Stage.RunUntil(() => friend.status.health == 100, frames: 1200));
        Assert.InRange(healer.Node.Position.X, 2, 5);
        Assert.Equal(75, farFriend.status.health);
    }

    [Fact]
    public void A_healer_walks_round_a_ware_as_far_as_the_floor_goes()
    {
        using var battle = new BattleStage();
        float edge = battle.UseField(width: 30).GroundBouns().Max.Y;
        Tov_Soldier healer = battle.Add(Tov_SideLayer.Enemy, 0, edge - 0.5f, kind: BattleStage.Healer);
        Node ware = battle.Stage.Create("Ware");
        ware.Position = new Vector2(0, edge);
        ware.Layer = BattleLayers.Ware;
        ware.Add<BoxCollider>().Size = new Vector2(4);

        // A frozen healer stays where it is.
        healer.conditionManager.AddCondition(Tov_Condition.Freezing, endTime: 1);
        battle.Stage.RunSeconds(0.8f);
        Assert.Equal(edge - 0.5f, healer.Node.Position.Y, 0.01f);

        // A healer that touches a ware steps upwards. This one reaches above the floor, so there is no way past it.
        battle.Stage.RunSeconds(2);
        Assert.Equal(edge, healer.Node.Position.Y, 0.01f);
    }
}
