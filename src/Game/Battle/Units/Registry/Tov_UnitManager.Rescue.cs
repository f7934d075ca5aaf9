using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Lets a rescued soldier join the player during the battle.
public sealed partial class Tov_UnitManager
{
    /// <summary>The upward speed of a rescued soldier's jump.</summary>
    private const float HopSpeed = 6.5f;

    /// <summary>Lets a rescued soldier join the player. It jumps for joy at the place where it was kept.</summary>
    public Node? AddSoldier(int soldierId, Vector2 pos)
    {
        if (Join("soldier", soldierId, scale: 1) is not { } soldier)
        {
            return null;
        }

        soldier.Node.Name = "Rescue";
        soldier.Node.Position = pos;
        Tov_BubbleManager.Instance.RescueBubble(soldier.Node);
        soldier.StartRoutine(Jump(soldier));
        return soldier.Node;
    }

    /// <summary>Makes a unit that belongs to the player's army from its first moment.</summary>
    private Tov_Soldier? Join(string package, int id, float scale, int level = 0, int grade = 0)
    {
        if (Tov_AssetLoader.Instance.InstantiateFromFile(package, $"{id}") is not { } unit)
        {
            return null;
        }

        if (unit.Get<Tov_Soldier>() is not { } soldier)
        {
            Log.Error($"{package}/{id} is no unit");
            unit.Destroy();
            return null;
        }

        // The callers move it from here to its own place.
        unit.Position = Node.Position;

        // The first group below the player's units is the squad.
        unit.Parent = playerUnits?.Children.FirstOrDefault();
        unit.LocalScale = new Vector2(scale);
        soldier.grade = grade;
        soldier.level = level;
        soldier.JoinSide(Tov_SideLayer.Player);
        soldier.SetSoldier();
        AddUnit(unit, soldier is Tov_Soldier_Hero);
        MachinesOf(Squad.Group).Add(soldier.sfsm);
        playerBuffManager.CheckBuff(unit);
        return soldier;
    }

    /// <summary>Lets a soldier jump on the spot until it rests, but no longer than a landing takes. Nothing can stop it.</summary>
    private static IEnumerator<Wait> Jump(Tov_Soldier soldier)
    {
        Node unit = soldier.Node;
        float floor = unit.Position.Y;
        SetCollider(soldier, false);

        // While it jumps it is drawn above those who stand around it.
        soldier.Model.Sorting?.SetOrders(DepthSorting.OneUnit);

        // Models have no clip for a jump. In the air they play that of a hit.
        soldier.anim.SetFlag("hit", true);
        var hop = new Throw(new Vector2(0, HopSpeed), floor, Throw.UnitRest);
        for (float passed = 0; !hop.Rests && passed < LandingTime; passed += unit.Stage!.Clock.Delta)
        {
            unit.Position = hop.Step(unit.Position, Throw.UnitStep);
            PutShadow();
            yield return Wait.GameFrame;
        }

        unit.Position = unit.Position with { Y = floor };
        PutShadow();
        SetCollider(soldier, true);
        soldier.anim.SetFlag("hit", false);
        if (!soldier.isDead)
        {
            // One who has died in the air stays behind those who live.
            soldier.Model.Sorting?.SetOrders(0);
        }

        BeginToAct(soldier);

        void PutShadow()
        {
            if (soldier.UnitUIManager?.shadow is { } shadow)
            {
                shadow.Position = shadow.Position with { Y = floor };
            }
        }
    }

    private static void SetCollider(Tov_Soldier soldier, bool on)
    {
        if (soldier.Get<CircleCollider>() is { } collider)
        {
            collider.IsOn = on;
        }
    }
}
