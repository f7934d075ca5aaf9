using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class FormationTests
{
    public enum Bonus
    {
        None,
        Lanterns,
        Weapon,
        Friend,
        SharedElement,
    }

    /// <summary>
    /// Level 25 is the fifth of the third band: attack 300 + 5 × 30 = 450, health 3000 + 5 × 4 = 3020; overpower makes them 900 and 4530.
    /// Each bonus then counts from these. The weapon has an attack of 40 and 10 more for each of its three levels, and gives a fifth more because it has the
    /// hero's element.
    /// </summary>
    [Theory]
    [InlineData(Bonus.None, 25, 900, 4530)]
    [InlineData(Bonus.None, 50, 2 * (300 + (30 * 30)), 1.5 * (3000 + (30 * 4)), Label = "The last band has no end")]
    [InlineData(Bonus.Lanterns, 25, 900 * 1.2, 4530 * 1.1)]
    [InlineData(Bonus.Weapon, 25, 900 + ((40 + (3 * 10)) * 1.2), 4530)]
    [InlineData(Bonus.Friend, 25, 900 * 1.5, 4530)]
    [InlineData(Bonus.SharedElement, 25, 900 * 1.1, 4530 * 1.1)]
    public void A_heros_numbers_come_from_its_record_and_each_bonus(Bonus bonus, int level, double attack, double health)
    {
        using var battle = new BattleStage(mode: Tov_SceneGameType.Scenario);
        Tov_UserInfo player = Tov_UserInfo.Instance;
        var hero = new Tov_InvenHeroData
        {
            invenKey = 1,
            heroId = bonus == Bonus.Friend ? BattleStage.HeroWithFriend : BattleStage.Hero,
            level = level,
            grade = 3,
            overpower = 1,
        };
        player.heroInven.AddItem(hero, countup: false);
        player.heroInven.AddItem(new Tov_InvenHeroData { invenKey = 2, heroId = BattleStage.Hero, level = 25 }, countup: false);
        player.skillPoint[0] = bonus == Bonus.Lanterns ? 2 : 0;
        player.slotElement = bonus == Bonus.SharedElement ? 3 : -1;
        if (bonus == Bonus.Weapon)
        {
            // The third option opens at level 2, the fourth not before level 4.
            var weapon = new Tov_InvenEquipData { invenKey = 9, level = 3, levelPlus = [10, 0], option = [1, 0, 5, 8], value = [40, 0, 0.5f, 9] };
            player.equipInven.AddItem(weapon, countup: false);

            // The player doesn't have piece 77, and that must do no harm.
            hero.equipInvenKey = [9, 0, 0, 77];
        }

        var unit = (Tov_Soldier_Hero)battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Hero);
        new Tov_StartFomation().SetHeroData(1, unit);
        Assert.Equal((Math.Round(attack, 1), Math.Round(health, 1)), (Math.Round(unit.status.attack, 1), Math.Round(unit.status.health, 1)));
        Assert.Equal((unit.status.attack, unit.status.health), (unit.originalStatus.attack, unit.originalStatus.health));

        // The weapon's third option is a critical chance of a half.
        Assert.Equal((bonus == Bonus.Weapon ? 0.5f : 0, 2), (unit.status.criticalChance, unit.status.criticalHit));
        Assert.Equal((3, level, 1), (unit.grade, unit.level, unit.enhancement));
    }

    /// <summary>Before the fight a screen has shown a squad of another element.</summary>
    [Theory]
    [InlineData(Tov_SceneGameType.Scenario)]
    [InlineData(Tov_SceneGameType.PVP)]
    public void Only_the_heroes_who_fight_decide_which_element_they_share(Tov_SceneGameType mode)
    {
        int[] squad = [1001, 1002, 1003];
        using var stage = new Stage(new StageSetup { ContentFolder = Playing.Content, Seed = 1 });
        if (mode == Tov_SceneGameType.PVP)
        {
            new DuelTrial(squad, [2003], Level: 1, Grade: 0) { Prepare = ShowOther }.Begin(stage);
        }
        else
        {
            new BattleTrial { Squad = squad, Prepare = ShowOther }.Begin();
            Assert.True(stage.RunUntil(static () => Tov_SceneController.InstanceOrNone is { bInit: true }));
        }

        Assert.Equal((int)Tov_Element.FIRE, Tov_UserInfo.Instance.slotElement);

        static void ShowOther(Tov_UserInfo player) => player.slotElement = (int)Tov_Element.DARK;
    }

    /// <summary>
    /// No map uses a plain formation at present, and its rules differ from those above. By its level the hero has an attack of 450 and a health of 3020.
    /// Overpower adds twice that attack and one and a half times that health, and an old friend of grade 2 half of the template's attack, which is 10. A
    /// protection against elements is taken off the hero's own damage to them here.
    /// </summary>
    [Fact]
    public void A_formation_without_rules_of_its_own_measures_by_the_template()
    {
        using var battle = new BattleStage();
        Tov_UserInfo.Instance.heroInven.AddItem(new Tov_InvenHeroData { invenKey = 2, heroId = BattleStage.Hero, grade = 2 }, countup: false);
        var hero = new Tov_InvenHeroData
        {
            heroId = BattleStage.HeroWithFriend,
            level = 25,
            overpower = 1,
            relationShip = [2, 0, 0, 0],
            equipInvenKey = [9, 0, 0, 0],
        };
        var unit = (Tov_Soldier_Hero)battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.Hero);
        var shield = new Tov_InvenEquipData { invenKey = 9, option = [(int)EquipOption.ElementReduction], value = [0.5f] };
        new Tov_Formation().SetHeroData(hero, [shield, null, null, null], unit);
        Assert.Equal(
            ((450 * (1 + 2)) + 5, 3020 * (1 + 1.5f), -0.5f),
            (unit.originalStatus.attack, unit.originalStatus.health, unit.status.addElementDamage));
    }

    [Fact]
    public void A_map_places_the_squad_and_its_first_hero_leads()
    {
        using var battle = new BattleStage(mode: Tov_SceneGameType.Scenario);
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.scenarioHeroSlot.Init();
        for (int slot = 1; slot <= 2; slot++)
        {
            player.heroInven.AddItem(new Tov_InvenHeroData { invenKey = slot, heroId = BattleStage.Hero, level = slot }, countup: false);
            player.SetScenarioHero(0, slot, slot);
        }

        battle.UseField(width: 40).StartLoad();

        // The first hero to be placed is the leader, whatever its slot. The formation's template is only read and never copied.
        Tov_Soldier_Hero[] squad = [.. battle.Units.GetUnits("P_Player")!.Select(static unit => unit.Get<Tov_Soldier_Hero>()!)];
        Assert.Equal(
            [(1, true, new Vector2(-2, 1)), (2, false, new Vector2(-3, 2))],
            squad.Select(static hero => (hero.invenKey, hero.isLeader, hero.Node.Position)));
        Assert.Equal((110, 120), (squad[0].status.attack, squad[1].status.attack));
        Assert.Null(battle.Stage.Find<Tov_StartFomation>());
    }

    [Fact]
    public void A_map_loads_its_own_soldiers_and_boss_and_leaves_out_unknown_units()
    {
        Errors.Expect("asks for the unit 404");
        using var battle = new BattleStage(mode: Tov_SceneGameType.Scenario);
        Tov_UserInfo.Instance.scenarioHeroSlot.Init();
        Tov_Map map = battle.UseField(width: 40);
        const Tov_MapUnitPoint.MapUnitType Sword = Tov_MapUnitPoint.MapUnitType.Sword;
        AddPoint(map, "P_Enemy", new Tov_MapUnitPoint { unitId = BattleStage.Sword, unitType = Sword, minLevel = 3, maxLevel = 4 });
        AddPoint(map, "P_Enemy", new Tov_MapUnitPoint { unitId = 404, unitType = Sword });
        var bossPoint = new Tov_MapUnitPoint { unitId = BattleStage.Hero, grade = 1, minLevel = 10, boss = true, bossScale = 2 };
        AddPoint(map, "P_Boss", bossPoint).settingStatus.health = 3;
        map.StartLoad();

        // The soldier has drawn the lower of its two levels, which brings 7 attack and 50 health.
        Tov_Soldier soldier = Assert.Single(battle.Units.GetUnits("P_Enemy")!).Get<Tov_Soldier>()!;
        Assert.Equal((3, 10 + 7, 100 + 50), (soldier.level, soldier.status.attack, soldier.originalStatus.health));

        // A boss waits out of sight. It counts its whole level in the band of its grade, and the point on the map triples its health.
        Tov_Soldier_Hero boss = battle.Units.GetBossUnit()!;
        Assert.False(boss.Node.IsActive);
        Assert.Equal((200 + (10 * 20), 3 * (2000 + (10 * 2))), (boss.status.attack, boss.MaxHp()));
        Assert.Equal(2, battle.Units.GetTotalUnitCount(Tov_SideLayer.Enemy));

        map.Clear();
        battle.Units.ClearUnit();
        Assert.True(map.EnemyAllDead());
    }

    private static Tov_MapUnitPoint AddPoint(Tov_Map map, string group, Tov_MapUnitPoint point) =>
        (Tov_MapUnitPoint)(map.pointsRoot.Find(group) ?? map.pointsRoot.AddChild(group)).AddChild("point").Add(point);
}
