using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Places the player's squad for a stage, a week dungeon or the tower. Maps use the template itself and not a copy, so what one battle sets here stays for
/// the next. Therefore the map sets <see cref="gameType"/> and <see cref="checkBound"/> anew each time.
/// </summary>
public class Tov_StartFomation : Component
{
    /// <summary>The mode, which decides about the squad. The map sets it.</summary>
    public Tov_SceneGameType gameType;

    /// <summary>The places of the units. When the list is empty, those below the formation are taken.</summary>
    public Tov_FomationPoint[] points = [];

    /// <summary>Whether the squad is kept away from the field's ends.</summary>
    public bool checkBound;

    /// <summary>Whether heroes whom the player doesn't have take grade and level from their points. The game's own formation turns it off.</summary>
    public bool mapTest = true;

    /// <summary>Places the squad. The first hero is the leader.</summary>
    public virtual void SetUnit(Node playerRoot)
    {
        points = Squad.Points(this, points);
        Squad.FindSharedElement(points.Where(Squad.IsForHero).Select(point => Slot(point.orderNumber)));
        bool hasLeader = false;
        foreach (Tov_FomationPoint point in points)
        {
            if (!Squad.IsForHero(point) || Slot(point.orderNumber) is not { heroId: > 0 } slot)
            {
                continue;
            }

            Tov_Soldier_Hero? hero = Squad.Place(slot.heroId, point, Tov_SideLayer.Player, playerRoot, Squad.Group);
            if (hero == null)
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
            Tov_UnitManager.Instance.AddUnitInGroup(Squad.Group, hero.Node);
        }
    }

    /// <summary>Gives a hero the numbers of the player's own copy. A hero whom the player doesn't have keeps its template's numbers.</summary>
    public virtual void SetHeroData(int invenKey, Tov_Soldier_Hero hero)
    {
        hero.KeepFromFieldEnds(checkBound);
        Tov_Inventory_Hero heroes = Tov_UserInfo.Instance.heroInven;
        if (heroes.GetItem(invenKey) is not { } data)
        {
            // The hero still needs its place on the battle's screen, which it otherwise gets with its numbers.
            Tov_SceneController.Instance.SetHero(hero);
            return;
        }

        // The player's heroes may have changed, so each one's old friends among them are found anew.
        heroes.SetRelationInfo();
        new HeroStatistics(hero, data, HeroOwner.Player()).Apply();
    }

    /// <summary>The slot of the squad at a place, or null in a mode without such a squad.</summary>
    private Tov_HeroSlotInfo? Slot(int order)
    {
        Tov_UserInfo user = Tov_UserInfo.Instance;
        return gameType switch
        {
            Tov_SceneGameType.Scenario => user.scenarioHeroSlot.SelectSquadSlotInfo(order),
            Tov_SceneGameType.Week => user.weekDungeonSlot.SlotInfo(order),

            // No raid asks, since its map has a formation of its own.
            Tov_SceneGameType.Raid => user.raidSlot.SlotInfo(order),
            Tov_SceneGameType.Top => user.topSlot.SelectSquadSlotInfo(order),
            _ => null,
        };
    }

    // The rest is reserved: nothing uses it.

    public string fomationName = "";

    public int fomId;

    /// <summary>Gives a soldier the numbers of its troop.</summary>
    public void SetSoldierData(Tov_UserSoldierData soldierData, Tov_Soldier soldier)
    {
        soldier.KeepFromFieldEnds(checkBound);
        Tov_UnitStatus template = soldier.unit.status;
        soldier.level = soldierData.level;

        // The attack of drummers and flag bearers is the part by which they help others. It never grows.
        if (!soldier.isSpecial || soldier is Tov_Special_Healer)
        {
            soldier.status.attack = template.attack + soldierData.Attack;
        }

        soldier.status.health = template.health + soldierData.Health;
        soldier.status.defence = template.defence;
        soldier.originalStatus.attack = soldier.status.attack;
        soldier.originalStatus.health = soldier.status.health;
        soldier.originalStatus.defence = soldier.status.defence;
    }
}
