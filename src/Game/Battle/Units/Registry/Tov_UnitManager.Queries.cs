using Stagecraft;

namespace Hollin.TovRPG;

// Answers which units there are, how many, and how much health they have together.
public sealed partial class Tov_UnitManager
{
    private readonly SideRoster playerRoster = new();
    private readonly SideRoster enemyRoster = new();

    // The lists that Heroes has given last.
    private Tov_Soldier[] knownPlayerHeroes = [];
    private Tov_Soldier[] knownEnemyHeroes = [];

    /// <summary>The number of the player's heroes in play who live or will live again.</summary>
    public int PlayerHeroCount => CountLiving(playerHeros);

    /// <summary>The same number for the enemy.</summary>
    public int EnemyHeroCount => CountLiving(enemyHeros);

    /// <summary>The number of units in play. Dead ones count until they are removed.</summary>
    public int GetActiveUnitCount(Tov_SideLayer side) => InPlay(side, hero: false).Count + InPlay(side, hero: true).Count;

    /// <summary>The number of units that can still fight, in all groups. Groups that wait count too.</summary>
    public int GetTotalUnitCount(Tov_SideLayer side)
    {
        int count = 0;
        foreach (List<Node> group in unitGroup.Values)
        {
            foreach (Node unit in group)
            {
                if (OfSide(unit, side) is { } soldier && CanStillFight(soldier))
                {
                    count++;
                }
            }
        }

        return count;
    }

    /// <summary>The full health of all units of a side, in play or not. Dead ones count until they are removed.</summary>
    public float GetTotalMaxHP(Tov_SideLayer side) => SumOfGroups(side, static soldier => soldier.MaxHp());

    /// <summary>The health that all these units have left.</summary>
    public float GetTotalCurHP(Tov_SideLayer side) => SumOfGroups(side, static soldier => Math.Max(0, soldier.status.health));

    /// <summary>The units in play: first soldiers, then heroes. Dead ones count until they are removed.</summary>
    public Tov_Soldier[] GetUnits(Tov_SideLayer side) => [.. Present(InPlay(side, hero: false)), .. Present(InPlay(side, hero: true))];

    /// <summary>The heroes in play or, for any other type, the soldiers.</summary>
    public Tov_Soldier[] GetUnits(Tov_SideLayer side, Tov_UnitType type) => [.. Present(InPlay(side, type == Tov_UnitType.HERO))];

    /// <summary>The objects of a group in the order in which they were registered, or null if there is no such group.</summary>
    public Node[]? GetUnits(string group)
    {
        if (unitGroup.TryGetValue(group, out List<Node>? units))
        {
            return [.. units];
        }

        Log.Error($"{group} not found");
        return null;
    }

    /// <summary>The boss: in a stage its only one, even before it has come, and in other battles the first one on the field.</summary>
    public Tov_Soldier_Hero? GetBossUnit()
    {
        if (Conductor.sceneGameType == Tov_SceneGameType.Scenario)
        {
            return Bosses(GetUnits(Squad.BossGroup) ?? []).LastOrDefault();
        }

        return Bosses(enemyHeros).FirstOrDefault();
    }

    private static IEnumerable<Tov_Soldier_Hero> Bosses(IEnumerable<Node> units) =>
        Present(units).OfType<Tov_Soldier_Hero>().Where(static hero => hero.isBoss);

    /// <summary>The player's leader, or the last hero if there is none. Reserved: only a bubble that nobody shows would need it.</summary>
    public Tov_Soldier_Hero? GetLeaderUnit()
    {
        Tov_Soldier_Hero[] heroes = [.. Present(playerHeros).OfType<Tov_Soldier_Hero>()];
        return Array.Find(heroes, static hero => hero.isLeader) ?? heroes.LastOrDefault();
    }

    /// <summary>The heroes of a side, for code that needs them in every frame. The list stays the same object while the heroes do.</summary>
    internal Tov_Soldier[] Heroes(Tov_SideLayer side)
    {
        List<Node> heroes = InPlay(side, hero: true);
        ref Tov_Soldier[] known = ref side == Tov_SideLayer.Player ? ref knownPlayerHeroes : ref knownEnemyHeroes;
        bool isSame = known.Length == heroes.Count;
        for (int i = 0; isSame && i < known.Length; i++)
        {
            isSame = known[i].Exists() && known[i].Node == heroes[i];
        }

        if (!isSame)
        {
            known = GetUnits(side, Tov_UnitType.HERO);
        }

        return known;
    }

    /// <summary>The places of a side's units in this frame.</summary>
    internal SideRoster Roster(Tov_SideLayer side)
    {
        SideRoster roster = side == Tov_SideLayer.Player ? playerRoster : enemyRoster;
        roster.Refresh(Stage.Clock.Frame, InPlay(side, hero: false), InPlay(side, hero: true));
        return roster;
    }

    private static IEnumerable<Tov_Soldier> Present(IEnumerable<Node> nodes) =>
        nodes.Where(static node => node.Exists()).Select(static node => node.Get<Tov_Soldier>()).OfType<Tov_Soldier>();

    private static Tov_Soldier? OfSide(Node unit, Tov_SideLayer side)
    {
        Tov_Soldier? soldier = unit.Exists() ? unit.Get<Tov_Soldier>() : null;
        return soldier?.sideLayer == side ? soldier : null;
    }

    private static bool CanStillFight(Tov_Soldier soldier)
    {
        bool lives = !soldier.isDead && soldier.status.health > 0;
        return lives || soldier.isRevive;
    }

    private static int CountLiving(List<Node> heroes)
    {
        int count = 0;
        foreach (Node unit in heroes)
        {
            if (unit.Exists() && unit.Get<Tov_Soldier>() is { } hero && (!hero.isDead || hero.isRevive))
            {
                count++;
            }
        }

        return count;
    }

    private float SumOfGroups(Tov_SideLayer side, Func<Tov_Soldier, float> value)
    {
        float sum = 0;
        foreach (List<Node> group in unitGroup.Values)
        {
            foreach (Node unit in group)
            {
                if (OfSide(unit, side) is { } soldier)
                {
                    sum += value(soldier);
                }
            }
        }

        return sum;
    }

    // Reserved: nothing calls these two.

    /// <summary>The full health of the units in play.</summary>
    public float GetActiveTotalMaxHP(Tov_SideLayer side) => GetUnits(side).Sum(static soldier => soldier.MaxHp());

    /// <summary>All units of the side in play, whatever the group.</summary>
    public Tov_Soldier[] GetUnits(Tov_SideLayer side, string group) => GetUnits(side);
}
