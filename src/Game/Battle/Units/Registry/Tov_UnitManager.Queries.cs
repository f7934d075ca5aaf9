using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// What others ask about the units of the battle.
public sealed partial class Tov_UnitManager
{
    /// <summary>The rearmost unit of the player when there is none in front of the field's edge.</summary>
    private const float NoTail = 99999;

    /// <summary>Two armies whose rearmost units are no further apart than this have met.</summary>
    private const float Met = 20;

    private readonly SideRoster playerRoster = new();
    private readonly SideRoster enemyRoster = new();
    private Tov_Soldier[] knownPlayerHeroes = [];
    private Tov_Soldier[] knownEnemyHeroes = [];

    /// <summary>Heroes that live or will live again.</summary>
    public int PlayerHeroCount => CountLiving(playerHeros);

    public int EnemyHeroCount => CountLiving(enemyHeros);

    /// <summary>Units in play, dead ones included until they are removed.</summary>
    public int GetActiveUnitCount(Tov_SideLayer side) => InPlay(side, hero: false).Count + InPlay(side, hero: true).Count;

    /// <summary>Units of all groups that can still fight.</summary>
    public int GetTotalUnitCount(Tov_SideLayer side)
    {
        int count = 0;
        foreach (List<Node> group in unitGroup.Values)
        {
            foreach (Node unit in group)
            {
                if (OfSide(unit, side) is { } soldier && (soldier.isRevive || (!soldier.isDead && soldier.status.health > 0)))
                {
                    count++;
                }
            }
        }

        return count;
    }

    public float GetTotalMaxHP(Tov_SideLayer side) => SumOfGroups(side, static soldier => soldier.MaxHp());

    public float GetTotalCurHP(Tov_SideLayer side) => SumOfGroups(side, static soldier => Math.Max(0, soldier.status.health));

    /// <summary>Nothing calls it at present.</summary>
    public float GetActiveTotalMaxHP(Tov_SideLayer side) => GetUnits(side).Sum(static soldier => soldier.MaxHp());

    /// <summary>Units in play: soldiers, then heroes.</summary>
    public Tov_Soldier[] GetUnits(Tov_SideLayer side) => [.. Living(InPlay(side, hero: false)), .. Living(InPlay(side, hero: true))];

    public Tov_Soldier[] GetUnits(Tov_SideLayer side, Tov_UnitType type) => [.. Living(InPlay(side, type == Tov_UnitType.HERO))];

    public Tov_Soldier[] GetUnits(Tov_SideLayer side, string group) => GetUnits(side);

    /// <summary>The objects of a group, as they were registered.</summary>
    public Node[]? GetUnits(string group)
    {
        if (unitGroup.TryGetValue(group, out List<Node>? units))
        {
            return [.. units];
        }

        Log.Error($"{group} not found");
        return null;
    }

    /// <summary>The boss of a stage, also before it has come; in other battles the one on the field.</summary>
    public Tov_Soldier_Hero? GetBossUnit() => Tov_SceneController.Instance.sceneGameType == Tov_SceneGameType.Scenario
        ? Living(GetUnits("P_Boss") ?? []).OfType<Tov_Soldier_Hero>().LastOrDefault(static hero => hero.isBoss)
        : Living(enemyHeros).OfType<Tov_Soldier_Hero>().FirstOrDefault(static hero => hero.isBoss);

    /// <summary>The player's leader, or the last hero when none leads.</summary>
    public Tov_Soldier_Hero? GetLeaderUnit()
    {
        Tov_Soldier_Hero[] heroes = [.. Living(playerHeros).OfType<Tov_Soldier_Hero>()];
        return Array.Find(heroes, static hero => hero.isLeader) ?? heroes.LastOrDefault();
    }

    /// <summary>The heroes of a side for those who ask in every frame: the same list as long as they are the same heroes.</summary>
    internal Tov_Soldier[] Heroes(Tov_SideLayer side)
    {
        List<Node> heroes = InPlay(side, hero: true);
        ref Tov_Soldier[] known = ref side == Tov_SideLayer.Player ? ref knownPlayerHeroes : ref knownEnemyHeroes;
        bool same = known.Length == heroes.Count;
        for (int i = 0; same && i < known.Length; i++)
        {
            same = known[i].Exists() && known[i].Node == heroes[i];
        }

        return same ? known : known = GetUnits(side, Tov_UnitType.HERO);
    }

    /// <summary>Where the units of a side stand in this frame.</summary>
    internal SideRoster Roster(Tov_SideLayer side)
    {
        SideRoster roster = side == Tov_SideLayer.Player ? playerRoster : enemyRoster;
        roster.Refresh(Stage.Clock.Frame, InPlay(side, hero: false), InPlay(side, hero: true));
        return roster;
    }

    // Places

    /// <summary>The player's foremost unit; where it was last when there is none.</summary>
    public Vector2 GetLeadUitPos()
    {
        if (Foremost(playerHeros, Foremost(playerSoldiers, null)) is { } lead)
        {
            agoUnitCenterPos = lead;
        }

        return agoUnitCenterPos;
    }

    public Vector2 GetCenterOfUnits() => GetCenterOfUnits(Tov_SideLayer.Player);

    /// <summary>Removed units that are still listed weigh like units at 0.</summary>
    public Vector2 GetCenterOfUnits(Tov_SideLayer side)
    {
        int count = GetActiveUnitCount(side);
        return count == 0 ? Vector2.Zero : (SumOfPlaces(InPlay(side, hero: false)) + SumOfPlaces(InPlay(side, hero: true))) / count;
    }

    public Vector2 GetCenterOfHeros() => playerHeros.Count == 0 ? Vector2.Zero : SumOfPlaces(playerHeros) / playerHeros.Count;

    /// <summary>The rearmost unit of a side.</summary>
    public Vector2 GetTailUnitPos(Tov_SideLayer side)
    {
        if (GetActiveUnitCount(side) == 0)
        {
            return side == Tov_SideLayer.Player ? agoUnitCenterPos : Vector2.Zero;
        }

        if (side != Tov_SideLayer.Player)
        {
            return new Vector2(Places(enemySoldiers).Concat(Places(enemyHeros)).Select(static place => place.X).Append(0).Max(), 0);
        }

        return Places(playerSoldiers).Where(static place => place.X > 0)
            .Concat(Places(playerHeros))
            .Append(new Vector2(NoTail, 0))
            .MinBy(static place => place.X);
    }

    /// <summary>The middle between two armies that have come near each other. Nothing calls it at present.</summary>
    public Vector2 GetUnitCenterPos()
    {
        Vector2 player = GetTailUnitPos(Tov_SideLayer.Player);
        Vector2 enemy = GetTailUnitPos(Tov_SideLayer.Enemy);
        agoUnitCenterPos = enemy.X != 0 && player.X != NoTail && Math.Abs(enemy.X - player.X) <= Met
            ? (player + enemy) / 2
            : GetLeadUitPos();
        return agoUnitCenterPos;
    }

    /// <summary>Nothing calls it at present.</summary>
    public Vector2 GetLeadHeroPos() => Foremost(playerHeros, null) ?? GetLeadUitPos();

    private static IEnumerable<Tov_Soldier> Living(IEnumerable<Node> nodes) =>
        nodes.Where(static node => node.Exists()).Select(static node => node.Get<Tov_Soldier>()).OfType<Tov_Soldier>();

    private static IEnumerable<Vector2> Places(List<Node> nodes) => nodes.Where(static node => node.Exists()).Select(static node => node.Position);

    private static Tov_Soldier? OfSide(Node unit, Tov_SideLayer side) =>
        unit.Exists() && unit.Get<Tov_Soldier>() is { } soldier && soldier.sideLayer == side ? soldier : null;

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

    private static Vector2 SumOfPlaces(List<Node> nodes)
    {
        Vector2 sum = default;
        foreach (Node unit in nodes)
        {
            if (unit.Exists())
            {
                sum += unit.Position;
            }
        }

        return sum;
    }

    /// <summary>The place furthest to the right; of equal ones the first.</summary>
    private static Vector2? Foremost(List<Node> nodes, Vector2? best)
    {
        foreach (Node unit in nodes)
        {
            if (unit.Exists() && (best == null || unit.Position.X > best.Value.X))
            {
                best = unit.Position;
            }
        }

        return best;
    }
}
