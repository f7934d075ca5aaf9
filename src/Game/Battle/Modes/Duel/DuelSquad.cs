using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One side of a duel, as its formation puts it on the field.</summary>
/// <param name="Side">The player's or the enemy's.</param>
/// <param name="Heroes">The heroes by slot. The place of an empty slot stays empty.</param>
public sealed record DuelSquad(Tov_SideLayer Side, IReadOnlyList<Tov_InvenHeroData?> Heroes)
{
    /// <summary>The number of heroes, counted from the first, whose leader skills count.</summary>
    public int Leaders { get; init; } = 1;

    /// <summary>The squad's slots, if they decide how far a skill is charged at the start.</summary>
    public Tov_HeroSlotManager? Slots { get; init; }

    public static string HeroGroup(Tov_SideLayer side) => side == Tov_SideLayer.Player ? Squad.Group : Squad.EnemyGroup;

    public static string SoldierGroup(Tov_SideLayer side) => $"{HeroGroup(side)}_1";

    /// <summary>
    /// Places the heroes by the steps of <see cref="Squad"/>, and returns them. It also registers the side's two groups, for heroes and for soldiers, since the
    /// duel puts both in play even if nobody stands in them.
    /// </summary>
    /// <param name="points">The formation's points of both sides.</param>
    /// <param name="root">The map's object for this side.</param>
    /// <param name="setHeroData">Gives a unit the numbers of its hero; see <see cref="HeroStatistics"/>.</param>
    public List<Tov_Soldier_Hero> Place(Tov_FomationPoint[] points, Node root, Action<Tov_InvenHeroData, Tov_Soldier_Hero> setHeroData)
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        units.unitGroup.TryAdd(HeroGroup(Side), []);
        units.unitGroup.TryAdd(SoldierGroup(Side), []);
        var placed = new List<Tov_Soldier_Hero>();
        foreach (Tov_FomationPoint point in points.Where(point => point.side == Side && Squad.IsForHero(point)))
        {
            if (Heroes.ElementAtOrDefault(point.orderNumber) is not { heroId: > 0 } data)
            {
                continue;
            }

            if (Squad.Place(data.heroId, point, Side, root, HeroGroup(Side)) is not { } hero)
            {
                continue;
            }

            // This comes first, since the leader skills begin to act when the hero gets its numbers.
            hero.isLeader = placed.Count < Leaders;
            hero.SetSoldier();
            setHeroData(data, hero);
            float charge = Slots?.SlotInfo(point.orderNumber)?.coolDown ?? 0;
            Squad.Charge(hero, charge, point);

            // The factors of a map's points are there to help the player.
            if (Side == Tov_SideLayer.Player)
            {
                Squad.Strengthen(hero, point);
            }

            units.AddUnitInGroup(HeroGroup(Side), hero.Node);
            placed.Add(hero);
        }

        return placed;
    }
}
