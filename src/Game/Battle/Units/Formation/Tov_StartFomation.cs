using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Places the player's squad for a stage, a week dungeon or the tower. It may be a template, which never comes onto the stage itself.</summary>
public class Tov_StartFomation : Component
{
    public string fomationName = "";
    public int fomId;

    /// <summary>Tells which squad; the map writes it.</summary>
    public Tov_SceneGameType gameType;

    /// <summary>Found below the formation if empty.</summary>
    public Tov_FomationPoint[] points = [];

    /// <summary>Keeps the squad within the field's band.</summary>
    public bool checkBound;

    /// <summary>The heroes take grade and level of their points.</summary>
    public bool mapTest = true;

    /// <summary>The first hero placed leads.</summary>
    public virtual void SetUnit(Node playerRoot)
    {
        points = Squad.Points(this, points);
        bool hasLeader = false;
        foreach (Tov_FomationPoint point in points)
        {
            if (!Squad.IsForHero(point) || Slot(point.orderNumber) is not { heroId: > 0 } slot
                || Squad.Place(slot.heroId, point, Tov_SideLayer.Player, playerRoot, "P_Player") is not { } hero)
            {
                continue;
            }

            if (mapTest)
            {
                hero.grade = point.grade;
                hero.level = point.level;
            }

            if (!hasLeader)
            {
                hasLeader = true;
                Squad.Lead(hero);
            }

            hero.SetSoldier();
            SetHeroData(slot.invenKey, hero);
            Squad.Charge(hero, slot.coolDown, point);
            Squad.Strengthen(hero, point);
            Tov_UnitManager.Instance.AddUnitInGroup("P_Player", hero.Node);
        }
    }

    /// <summary>Gives a hero the numbers of the player's own. One that the player doesn't have keeps its template's.</summary>
    public virtual void SetHeroData(int invenKey, Tov_Soldier_Hero hero)
    {
        hero.KeepInBand(checkBound);
        Tov_Inventory_Hero heroes = Tov_UserInfo.Instance.heroInven;
        if (heroes.GetItem(invenKey) is not { } data)
        {
            Tov_SceneController.Instance.SetHeroSkill(hero);
            return;
        }

        heroes.SetRelationInfo();
        new HeroStatistics(hero, data, HeroOwner.Player()).Apply();
    }

    /// <summary>Gives a soldier the numbers of its troop.</summary>
    public void SetSoldierData(Tov_UserSoldierData soldierData, Tov_Soldier soldier)
    {
        soldier.KeepInBand(checkBound);
        Tov_UnitStatus template = soldier.unit.status;
        soldier.level = soldierData.level;

        // The attack of drummers and flag-bearers is the part by which they help, which never grows.
        if (!soldier.isSpecial || soldier is Tov_Special_Healer)
        {
            soldier.status.attack = template.attack + soldierData.optionValue[0];
        }

        soldier.status.health = template.health + soldierData.optionValue[1];
        soldier.status.defence = template.defence;
        soldier.originalStatus.attack = soldier.status.attack;
        soldier.originalStatus.health = soldier.status.health;
        soldier.originalStatus.defence = soldier.status.defence;
    }

    /// <summary>None in a mode that has no squad of this kind.</summary>
    private Tov_HeroSlotInfo? Slot(int order)
    {
        Tov_UserInfo user = Tov_UserInfo.Instance;
        return gameType switch
        {
            Tov_SceneGameType.Scenario => user.scenarioHeroSlot.SelectSquadSlotInfo(order),
            Tov_SceneGameType.Week => user.weekDungeonSlot.SlotInfo(order),
            Tov_SceneGameType.Raid => user.raidSlot.SlotInfo(order),
            Tov_SceneGameType.Top => user.topSlot.SelectSquadSlotInfo(order),
            _ => null,
        };
    }
}
