using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Places the heroes of the first battle. The formation's points name them, since the player has no heroes yet.</summary>
public class Tov_IntroStartFormation : Component, IFormation
{
    /// <summary>The places of the heroes. When the list is empty, those below the formation are taken.</summary>
    public Tov_FomationPoint[] points = [];

    /// <summary>Whether heroes are kept away from the field's ends.</summary>
    public bool checkBound;

    void IFormation.SetUnit(Node playerRoot, Node enemyRoot) => SetUnit(playerRoot);

    public void SetUnit(Node playerRoot)
    {
        points = Squad.Points(this, points);
        IEnumerable<Tov_FomationPoint> taken = points.Where(static point => Squad.IsForHero(point) && point.unitId > 0);
        foreach ((int placed, Tov_FomationPoint point) in taken.Index())
        {
            // Heroes beyond a full squad would be reserves, each in a group of their own. The first battle has none.
            string group = placed < SquadRules.Size ? Squad.Group : $"{Squad.Group}_{placed - SquadRules.Size + 1}";
            if (Squad.Place(point.unitId, point, Tov_SideLayer.Player, playerRoot, group) is not { } hero)
            {
                continue;
            }

            Tov_UnitManager.Instance.AddUnitInGroup(group, hero.Node);
            if (point.orderNumber == 0)
            {
                Squad.Lead(hero);
            }

            hero.SetSoldier();
            SetHeroData(point, hero);

            // These heroes have no slot that could say how far their skill is charged, so their point says it.
            Squad.Charge(hero, slotCharge: 0, point);
            Squad.Strengthen(hero, point);
        }
    }

    public virtual void SetHeroData(Tov_FomationPoint point, Tov_Soldier_Hero hero)
    {
        if (checkBound)
        {
            hero.KeepFromFieldEnds(on: true);
        }

        hero.grade = point.grade;
        hero.level = point.level;
        if (Tov_Data.Instance.GetHeroParam(point.unitId) is { } row)
        {
            HeroStatistics.SetLevel(hero.status, row, point.level);
        }

        hero.skillMan?.SetSkillLevel(hero);
        MakeNumbersLasting(hero);
        hero.SetHPUI();

        // This gives the hero its slot on the screen.
        Tov_SceneController.Instance.SetHero(hero);
    }

    /// <summary>Makes a unit's present health its full one, and its present attack and defence those by which buffs are measured.</summary>
    internal static void MakeNumbersLasting(Tov_Soldier unit)
    {
        unit.originalStatus.attack = unit.status.attack;
        unit.originalStatus.health = unit.status.health;
        unit.originalStatus.defence = unit.status.defence;
    }
}
