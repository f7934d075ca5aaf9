using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place of the map with a unit.</summary>
public sealed class Tov_MapUnitPoint : Component
{
    /// <summary>The kind of unit. The soldiers' kinds are in the order of their table.</summary>
    public enum MapUnitType
    {
        Hero = 0,
        Sword = 1,
        Spear = 2,
        archer = 3,
        Healer = 4,
        Drum = 5,
        Flag = 6,
    }

    /// <summary>The scale of enemy heroes, who are a little larger so that they stand out.</summary>
    private const float HeroScale = 1.15f;

    public Tov_SideLayer side = Tov_SideLayer.Enemy;

    /// <summary>The unit's id, which is the name of its template, or 0 for none.</summary>
    public int unitId;

    public MapUnitType unitType;

    /// <summary>The grade, counted from 0. For a hero it is also the level band.</summary>
    public int grade;

    /// <summary>Reserved: nothing uses it.</summary>
    public int overPower;

    /// <summary>The least level that the unit may have. Heroes count levels from 0, and soldiers from 1.</summary>
    public int minLevel;

    /// <summary>The level above the highest that the unit may have.</summary>
    public int maxLevel;

    /// <summary>Whether the unit has the size of <see cref="bossScale"/> without being a boss.</summary>
    public bool applyScale;

    public bool boss;

    /// <summary>The scale of a boss.</summary>
    public float bossScale = 1;

    /// <summary>The conditions that a hero may resist.</summary>
    public Tov_AntiCondition[] antiConditions = [];

    /// <summary>The chance to resist each of <see cref="antiConditions"/>.</summary>
    public float[] antiConditionValue = [];

    /// <summary>Further damage that the hero takes from the element that beats its own, as a part of what other elements do: 0.5 adds half of that.</summary>
    public float weakness;

    /// <summary>
    /// The factors on the unit's numbers. Only <see cref="Tov_UnitStatus.skillCool"/> is no factor: it says how far a hero's skill is charged at the start, and
    /// 1 stands for not at all. The parts by which damage rises or falls have no effect here.
    /// </summary>
    public Tov_UnitStatus settingStatus = Tov_UnitStatus.SetOne();

    /// <summary>The template of the last unit that was made.</summary>
    [State]
    public Node? unitObject;

    /// <summary>
    /// Gives a hero its numbers, its size and what it resists. Its grade is also its level band, whatever its level is. Each of its levels adds
    /// as much as a level of that band.
    /// </summary>
    public void SetHeroData(Tov_Soldier_Hero hero)
    {
        if (Tov_Data.Instance.GetHeroParam(hero.unit.id) is { } row)
        {
            HeroStatistics.SetBand(hero.status, row, grade, hero.level);
        }

        hero.Node.LocalScale = new Vector2(boss || applyScale ? bossScale : HeroScale);
        if (boss)
        {
            hero.isBoss = true;
            hero.bossScale = bossScale;
        }

        hero.status.reduceElemnetDamage -= weakness;
        foreach ((Tov_AntiCondition condition, float chance) in antiConditions.Zip(antiConditionValue))
        {
            hero.Resist(condition, chance);
        }
    }

    /// <summary>Takes over a row of a map's table.</summary>
    public void Fill(MapUnitPointData.Param row)
    {
        unitId = row.unitId;
        unitType = (MapUnitType)row.unitType;
        grade = row.grade;
        overPower = row.overpower;
        minLevel = row.minLevel;
        maxLevel = row.maxLevel;
        applyScale = row.applyScale == 1;
        boss = row.boss == 1;
        bossScale = row.bossScale;
        settingStatus.attack = row.attack;
        settingStatus.health = row.health;
        settingStatus.defence = row.defence;
        settingStatus.agility = row.agility;
        settingStatus.skillCool = row.skillCool;
        settingStatus.speed = row.speed;
        settingStatus.knockBack = row.knockBack;
        settingStatus.regKnockBack = row.regKnockBack;
        settingStatus.criticalHit = row.critical;
        settingStatus.criticalChance = row.criticalChance;
        settingStatus.evasion = row.evasion;
        settingStatus.reduceCool = row.reduceCool;
        settingStatus.addDamage = row.addDamage;
        settingStatus.addSkillDamage = row.addSkillDamage;
        settingStatus.addElementDamage = row.addElemnetDamage;
    }

    // The rest is reserved: nothing uses it. The game's maps make their units at once.

    public bool LoadInfo;

    /// <summary>Whether the point holds its unit back.</summary>
    [State]
    public bool bRequest;

    /// <summary>Makes the unit for a group once <see cref="bRequest"/> is cleared.</summary>
    public IEnumerator<Wait> LoadMapUnit(string group, Node root)
    {
        bRequest = true;
        yield return Wait.Until(() => !bRequest);
        Tov_SceneController.Instance.sceneMap?.MakeUnit(this, root.Name, group);
    }
}
