using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A squad with an inventory and troops of its own, all of whom are too strong to fall. Reserved: nothing calls <see cref="SetUnit"/>, since the heroes of the
/// first battle come from <see cref="Tov_IntroStartFormation"/> on the same object. Only the battle's result takes the heroes' keys from here.
/// </summary>
public sealed class Tov_IntroFormaiton : Tov_StartFomation
{
    /// <summary>The factor on the health of all units.</summary>
    private const float HealthFactor = 10000;

    /// <summary>The part of each hit that a hero's defence takes away.</summary>
    private const float HeroDefence = 0.9f;

    /// <summary>The last type of plain soldiers. Higher ones are special troops.</summary>
    private const int LastPlainType = 2;

    [State]
    public Tov_HeroSlotManager heroSlot = new();

    [State]
    public Tov_UserSoldiers soldiers = new(), specials = new();

    public override void SetUnit(Node playerRoot)
    {
        if (!heroSlot.heroInven.GetItems().Any())
        {
            // Nobody has put heroes into this inventory, so it takes those of the scene, or else the default ones.
            heroSlot.heroInven.SetDataToItem();
        }

        points = Squad.Points(this, points);
        foreach (Tov_FomationPoint point in points)
        {
            Node? unit = point.startHero ? PlaceHero(point, playerRoot) : PlaceSoldier(point, playerRoot);
            if (unit != null)
            {
                Tov_UnitManager.Instance.AddUnitInGroup(Squad.Group, unit);
            }
        }
    }

    /// <summary>
    /// Gives a hero the numbers of its entry in the formation's own inventory, and makes it too strong to fall. A hero without an entry keeps its template's
    /// numbers.
    /// </summary>
    public void SetHeroData(Tov_Soldier_Hero hero)
    {
        if (heroSlot.heroInven.GetItem(hero.invenKey) is not { } data)
        {
            // Such a hero still gets its slot on the screen.
            Tov_SceneController.Instance.SetHeroSkill(hero);
            return;
        }

        hero.grade = data.grade;
        hero.level = data.level;
        hero.enhancement = data.overpower;

        // The first overpower step has number 0 in the tables. Here its numbers count as they stand, while elsewhere they are factors. Nobody in this formation
        // has taken such a step.
        if (data.overpower > 0 && Tov_Data.Instance.GetOverPowerParam(data.heroId, data.overpower - 1) is { } row)
        {
            hero.status.attack = row.attack + (row.attackPlus * data.level);
            hero.status.health = row.health + (row.healthPlus * data.level);
        }
        else
        {
            hero.unit.upgradeStatus[data.grade].Apply(hero.status, data.level);
        }

        hero.status.health *= HealthFactor;
        hero.status.defence = HeroDefence;
        Tov_IntroStartFormation.MakeNumbersLasting(hero);
        hero.SetHPUI();
        Tov_SceneController.Instance.SetHero(hero);
    }

    /// <summary>Gives a soldier the numbers of its template, and makes it too strong to fall.</summary>
    public void SetSoldierData(Tov_Soldier soldier)
    {
        Tov_UnitStatus template = soldier.unit.status;
        soldier.status.attack = template.attack;
        soldier.status.health = template.health * HealthFactor;
        soldier.status.defence = template.defence;
        Tov_IntroStartFormation.MakeNumbersLasting(soldier);
    }

    private Node? PlaceHero(Tov_FomationPoint point, Node root)
    {
        if (point.orderNumber >= heroSlot.OpenSlotCount || heroSlot.SlotInfo(point.orderNumber) is not { heroId: > 0 } slot)
        {
            return null;
        }

        if (Squad.Place(slot.heroId, point, Tov_SideLayer.Player, root, Squad.Group) is not { } hero)
        {
            return null;
        }

        hero.invenKey = slot.invenKey;
        if (point.orderNumber == 0)
        {
            Squad.Lead(hero);
        }

        hero.SetSoldier();
        SetHeroData(hero);
        Squad.Charge(hero, slot.coolDown, point);
        return hero.Node;
    }

    private Node? PlaceSoldier(Tov_FomationPoint point, Node root)
    {
        bool isSpecial = point.soldierType > LastPlainType;
        Tov_UserSoldierData troop = isSpecial ? specials.soldiers[point.orderNumber] : soldiers.soldiers[point.soldierType];

        // A troop of plain soldiers fills as many of its points as it has soldiers, in their order. A special troop has a single point.
        int needed = isSpecial ? 1 : point.orderNumber + 1;
        if (troop.soldierId <= 0 || troop.count < needed)
        {
            return null;
        }

        Node? made = Tov_AssetLoader.Instance.InstantiateFromFile("soldier", $"{troop.soldierId}", root.Find(Squad.Group));
        if (made?.Get<Tov_Soldier>() is not { } soldier)
        {
            return null;
        }

        soldier.Node.Position = point.Node.Position;
        soldier.Node.LocalScale = new Vector2(point.scale);
        soldier.JoinSide(Tov_SideLayer.Player);
        soldier.SetSoldier();
        SetSoldierData(soldier);
        return soldier.Node;
    }
}
