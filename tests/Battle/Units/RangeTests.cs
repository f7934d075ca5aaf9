using System.Numerics;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle.Units;

public sealed class RangeTests
{
    /// <summary>
    /// Up to 18 degrees the reach of a soldier is range × (1 - degrees / 18) + 2.3 × degrees / 90. From there only the second part is left, and above
    /// 70 degrees the reach is always 2.5.
    /// </summary>
    /// <param name="kind">The soldier.</param>
    /// <param name="degrees">The direction of the enemy: 0 beside the soldier, 90 above it on the screen.</param>
    /// <param name="reach">How far a soldier with a range of 3 strikes in this direction.</param>
    [Theory]
    [InlineData(BattleStage.Sword, 0, 3)]
    [InlineData(BattleStage.Sword, 5, 2.294f)]
    [InlineData(BattleStage.Sword, 10, 1.589f)]
    [InlineData(BattleStage.Sword, 18, 0.46f)]
    [InlineData(BattleStage.Sword, 40, 1.022f)]
    [InlineData(BattleStage.Sword, 69.9f, 1.787f)]
    [InlineData(BattleStage.Sword, 71, 2.5f)]
    [InlineData(BattleStage.Archer, 40, 3)]
    public void The_reach_of_a_soldier_depends_on_the_direction_unless_it_is_an_archer(int kind, float degrees, float reach)
    {
        Assert.Equal(("Attack", "Idle"), (StateAt(reach - 0.01f), StateAt(reach + 0.01f)));

        string StateAt(float distance)
        {
            using var battle = new BattleStage();
            Tov_Soldier soldier = battle.Add(Tov_SideLayer.Player, 0, 0, kind);
            soldier.status.range = 3;

            // The reach is measured to the edge of the enemy's body, which has a radius of 0.4.
            (float sin, float cos) = MathF.SinCos(degrees * (MathF.PI / 180));
            Vector2 contact = new(cos * distance, sin * distance);
            battle.Add(Tov_SideLayer.Enemy, contact.X + 0.4f, contact.Y);
            soldier.sfsm.SetCurState("Idle");
            battle.Stage.RunFrame();
            return soldier.sfsm.curStateName;
        }
    }

    [Fact]
    public void Marches_stay_in_the_band_and_nobody_fights_outside_it()
    {
        using var battle = new BattleStage();
        battle.UseField(width: 40);
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Player, 0);
        Tov_Soldier enemy = battle.Add(Tov_SideLayer.Enemy, 12);
        soldier.KeepFromFieldEnds(true);
        soldier.sfsm.SetCurState("Idle");
        battle.Stage.RunSeconds(6);

        // The field ends at 20, and the band in which units may fight at 9. A march stops 2 before that.
        Assert.Equal(7, soldier.Node.Position.X, 3);
        Assert.Equal("move", soldier.sfsm.curStateName);

        // From here the soldier could strike the enemy, but it stands outside the band.
        soldier.Node.Position = new Vector2(10, 0);
        battle.Stage.RunFrame();
        Assert.Equal("move", soldier.sfsm.curStateName);
        Assert.Equal(100, enemy.status.health);
    }

    /// <summary>A marching unit never attacks outside the band. If its enemy could be pushed out there, it would push it ahead without end.</summary>
    [Fact]
    public void Neighbours_push_nobody_out_of_the_band()
    {
        using var battle = new BattleStage();
        battle.UseField(width: 40);
        CrowdSpacing spacing = battle.Stage.Create("Spacing").Add<CrowdSpacing>();
        spacing.soldierRoom = new Vector2(0.8f, 1.25f);
        spacing.stiffness = 22;
        spacing.topSpeed = 3;
        Tov_Soldier[] units = [.. Enumerable.Range(0, 6).Select(Add)];
        Array.ForEach(units, static unit => unit.KeepFromFieldEnds(true));
        battle.Fight();
        battle.Stage.RunSeconds(10);

        // The field ends at 20, and the band at 9.
        Assert.All(units, static unit => Assert.InRange(unit.Node.Position.X, 0, 9));

        Tov_Soldier Add(int i)
        {
            Tov_SideLayer side = i % 2 == 0 ? Tov_SideLayer.Player : Tov_SideLayer.Enemy;
            return battle.Add(side, 8.5f + (i * 0.05f), numbers: static status => status.health = 1e6f);
        }
    }
}
