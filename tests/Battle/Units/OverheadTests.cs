using System.Numerics;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle.Units;

public sealed class OverheadTests
{
    /// <summary>All of the player's units have the heroes' gauge.</summary>
    [Theory]
    [InlineData(Tov_UnitType.SOLDIER, Tov_SideLayer.Player, false, "hero", null)]
    [InlineData(Tov_UnitType.SOLDIER, Tov_SideLayer.Enemy, false, "soldier", null)]
    [InlineData(Tov_UnitType.HERO, Tov_SideLayer.Enemy, false, "enemy", "heroCharge")]
    [InlineData(Tov_UnitType.HERO, Tov_SideLayer.Enemy, true, "boss", "bossCharge")]
    public void Side_and_kind_of_a_unit_decide_about_its_gauges(Tov_UnitType type, Tov_SideLayer side, bool boss, string health, string? charge)
    {
        using var battle = new BattleStage();
        Tov_InGameUI gauges = battle.Add(Tov_SideLayer.Player, 0).hpUI!;
        gauges.Init(type, (int)side, boss);
        Assert.Equal((health, charge), (gauges.hpGauge!.Node.Name, gauges.mpGauge?.Node.Name));
        Assert.Equal(charge == null ? 1 : 2, gauges.Node.Children.Count(static frame => frame.ActiveSelf));

        // More than the full health doesn't make the gauge longer.
        gauges.SetHp(1.3f);
        Assert.Equal(new Vector2(1, 0.1f), gauges.hpGauge.Size);
    }

    [Fact]
    public void A_soldiers_gauge_shows_for_some_seconds_after_the_last_hit()
    {
        using var battle = new BattleStage();
        Tov_InGameUI gauges = battle.Add(Tov_SideLayer.Enemy, 0).hpUI!;
        Assert.False(gauges.Node.IsActive);
        gauges.ShowHpGaugeInTime(3);
        battle.Stage.RunSeconds(1);
        gauges.ShowHpGaugeInTime(3);
        battle.Stage.RunSeconds(2.9f);
        Assert.True(gauges.Node.IsActive);
        battle.Stage.RunSeconds(0.2f);
        Assert.False(gauges.Node.IsActive);
    }

    [Fact]
    public void Each_condition_has_one_sign_in_a_row()
    {
        using var battle = new BattleStage();
        Tov_UnitUIManager signs = AddUnitWithSigns(battle).UnitUIManager!;
        signs.AddCondition(Tov_Condition.Freezing);
        signs.AddCondition(Tov_Condition.AtkUp);
        signs.AddCondition(Tov_Condition.AtkUp);

        // Evasion has no sign. Each further sign leaves a wider gap to the one before: two steps, and then three.
        signs.AddCondition(Tov_Condition.Evasion);
        Assert.Equal([-1, 1], PlacesOf(signs));
        signs.AddCondition(Tov_Condition.DefUp);
        Assert.Equal([-2, 0, 3], PlacesOf(signs));
    }

    [Fact]
    public void The_sign_of_ice_bursts_when_it_ends()
    {
        using var battle = new BattleStage();
        Tov_Soldier unit = AddUnitWithSigns(battle);
        Tov_UnitUIManager signs = unit.UnitUIManager!;
        Array.ForEach([Tov_Condition.Freezing, Tov_Condition.AtkUp, Tov_Condition.DefUp], signs.AddCondition);

        // The sign gives way to its pieces, which disappear after half a second.
        int around = unit.Node.Children.Count;
        signs.RemoveCondition(Tov_Condition.Freezing);
        battle.Stage.RunSeconds(0.3f);
        Assert.Equal(around, unit.Node.Children.Count);
        battle.Stage.RunSeconds(0.3f);
        Assert.Equal(around - 1, unit.Node.Children.Count);

        // Unlike after other conditions, the others stay where they are and don't close the gap.
        Assert.Equal([0, 3], PlacesOf(signs));
    }

    [Fact]
    public void A_hero_drawn_aside_stays_where_it_is_until_a_clip_moves_it()
    {
        using var battle = new BattleStage();
        var hero = (Tov_Soldier_Hero)battle.Add(Tov_SideLayer.Enemy, 5, kind: BattleStage.Hero);
        Tov_UnitUIManager overhead = hero.UnitUIManager!;

        // A small figure is drawn as far aside as any other.
        hero.anim.Node.LocalScale = new Vector2(0.7f);
        overhead.ShiftFigure(0.8f);
        hero.ResetBody();
        Assert.Equal(5, hero.Node.Position.X, 0.001f);
        Assert.All([overhead.shadow!, overhead.posObject!, hero.Torso!], static part => Assert.Equal(5.8f, part.Position.X, 0.001f));

        // A clip moves the body without the hero, who then follows.
        overhead.ShiftFigure(0);
        hero.body!.Position = new Vector2(3, 0);
        overhead.ShiftFigure(0);
        hero.ResetBody();
        Assert.Equal((3, 3), (MathF.Round(hero.Node.Position.X, 3), MathF.Round(hero.body.Position.X, 3)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void All_others_wait_until_the_heros_portrait_has_shown_even_if_the_hero_falls(bool falls)
    {
        using var battle = new BattleStage();
        Tov_InGameUIManager effects = battle.Conductor.Node.Add<Tov_InGameUIManager>();
        var hero = (Tov_Soldier_Hero)battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Hero);
        Tov_Soldier other = battle.Add(Tov_SideLayer.Enemy, 5);

        // What makes the other unit slow ends while it waits, and doesn't let it go on.
        other.SetSpeedChange(seconds: 0.5f, factor: 0.5f);
        effects.SetSkillEffect(hero);
        battle.Stage.RunSeconds(1);
        Assert.Equal((0, 1), (other.anim.Speed, hero.anim.Speed));
        Assert.True(other.sfsm.Pause);
        if (falls)
        {
            hero.Node.Destroy();
        }

        battle.Stage.RunSeconds(0.8f);
        Assert.Equal((1, false), (other.anim.Speed, other.sfsm.Pause));
    }

    /// <summary>Adds a unit over whose head each condition has a sign. A step of the signs' row is one unit long.</summary>
    private static Tov_Soldier AddUnitWithSigns(BattleStage battle)
    {
        battle.Conductor.Node.Add<Tov_InGameUIManager>().conditionName = [.. Enumerable.Repeat("sign", 20)];
        Tov_Soldier unit = battle.Add(Tov_SideLayer.Player, 0);
        unit.UnitUIManager!.uiSpace = 1;
        return unit;
    }

    private static float[] PlacesOf(Tov_UnitUIManager signs) => [.. signs.conditionUIs.Values.Select(static sign => sign.LocalPosition.X)];
}
