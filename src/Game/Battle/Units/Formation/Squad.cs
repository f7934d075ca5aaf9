using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The steps by which formations put heroes on the field.</summary>
public static class Squad
{
    /// <summary>The names of the groups in which the player's squad and its enemies stand on a map.</summary>
    public const string Group = "P_Player", EnemyGroup = "P_Enemy";

    /// <summary>The name of the group with a stage's boss and its escort. They come when few other enemies are left.</summary>
    public const string BossGroup = "P_Boss";

    /// <summary>The points of a formation: those that are known already or, at first, all below it.</summary>
    public static Tov_FomationPoint[] Points(Component formation, Tov_FomationPoint[] known) =>
        known is { Length: > 0 } ? known : [.. formation.Node.GetAllBelow<Tov_FomationPoint>()];

    /// <summary>Whether a point is for a hero of the squad.</summary>
    public static bool IsForHero(Tov_FomationPoint point) => point.startHero && point.orderNumber < SquadRules.Size;

    /// <summary>
    /// Notes in <see cref="Tov_UserInfo.slotElement"/> which element at least three of the player's heroes in this fight share. That makes the whole squad
    /// stronger, so each formation that places the player's own heroes calls it before they get their numbers.
    /// </summary>
    /// <param name="slots">The slots of the squad that fights.</param>
    public static void FindSharedElement(IEnumerable<Tov_HeroSlotInfo?> slots)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.slotElement = SquadRules.SharedElement(slots.Select(slot => player.heroInven.GetItem(slot?.invenKey ?? 0)));
    }

    /// <summary>Makes a hero on its point, below the side's group. The caller then sets it up. A hero without a template gives null.</summary>
    public static Tov_Soldier_Hero? Place(int heroId, Tov_FomationPoint point, Tov_SideLayer side, Node root, string group)
    {
        Node? unit = Tov_AssetLoader.Instance.InstantiateFromFile("hero", $"{heroId}");
        if (unit?.Get<Tov_Soldier_Hero>() is not { } hero)
        {
            unit?.Destroy();
            return null;
        }

        unit.Position = point.Node.Position;
        unit.LocalScale = new Vector2(point.scale);
        unit.Parent = root.Find(group) ?? root.AddChild(group);
        hero.JoinSide(side);
        return hero;
    }

    /// <summary>
    /// Makes a hero the leader, whose leader skills help the side. It also carries the trigger that lets the squad set off. It must be called before the hero
    /// gets its numbers, since the leader skills begin to act with them.
    /// </summary>
    public static void Lead(Tov_Soldier_Hero hero)
    {
        hero.isLeader = true;

        // The event that lets the squad set off waits for an object of this name.
        Node trigger = hero.Node.AddChild("StartEvent");
        trigger.Layer = BattleLayers.Event;

        // It goes a little ahead of the hero, at the height of its body.
        trigger.LocalPosition = Vector2.One;
        trigger.Add<BoxCollider>();
        trigger.Add<Body>().GravityScale = 0;
    }

    /// <summary>Charges the hero's skill at the start, as far as the slot says or, if it says nothing, the point.</summary>
    public static void Charge(Tov_Soldier_Hero hero, float slotCharge, Tov_FomationPoint point) =>
        hero.skillCool = hero.maxCool * (slotCharge != 0 ? slotCharge : point.skillCool);

    /// <summary>Multiplies the hero's numbers by the point's factors.</summary>
    public static void Strengthen(Tov_Soldier_Hero hero, Tov_FomationPoint point)
    {
        hero.originalStatus.AddPerStatus(point.status);
        hero.status.AddPerStatus(point.status);
    }
}
