using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Reserved: nothing uses these members.
public partial class Tov_Soldier
{
    /// <summary>The part of its reach at which a unit notices a thing in its way.</summary>
    private const float ThingReach = 0.3f;

    /// <summary>The seconds for which <see cref="Knockback"/> slides the unit.</summary>
    private const float SlideTime = 0.5f;

    /// <summary>How fast that slide is, in world units a second for each unit that is still to go.</summary>
    private const float SlidePace = 4;

    public Tov_Fsm FSM
    {
        get => sfsm;
        set => sfsm = value;
    }

    public Tov_SideLayer SideLayer => sideLayer;

    /// <summary>The experience that the next level takes, which is the same for every level.</summary>
    public int NextExp => 100;

    /// <summary>Counts the damage that one of the player's heroes has dealt.</summary>
    public void SetSkillDamage(Tov_DamageInfo damageInfo)
    {
        if (damageInfo.soldier is Tov_Soldier_Hero { Node.Layer: (int)Tov_SideLayer.Player } hero)
        {
            Conductor.HeroDamage(damageInfo.damage, hero);
        }
    }

    /// <summary>Slides the unit back while it goes on with what it does.</summary>
    public IEnumerator<Wait> Knockback(float knockBack)
    {
        Vector2 direction = getDamageInfo?.direction ?? Vector2.Zero;
        Vector2 goal = Node.Position + (direction * GetRandomValue(knockBack - status.regKnockBack));
        for (float passed = 0; passed < SlideTime; passed += Stage.Clock.Delta)
        {
            Node.Position = Vector2.Lerp(Node.Position, goal, Math.Min(1, Stage.Clock.Delta * SlidePace));
            yield return Wait.GameFrame;
        }
    }

    /// <summary>
    /// Attacks a box or jar that stands to the right of the unit, in the way of the player's army. While nothing calls this, only the player's touch
    /// breaks wares.
    /// </summary>
    public void CheckObject()
    {
        if (isSpecial)
        {
            return;
        }

        Node? thing = Stage.Physics.Ray(Node.Position, Vector2.UnitX, ThingReach * status.range, filter: IsOther)?.Collider.Node;
        if (thing is not { Layer: BattleLayers.Ware } || thing.Get<Tov_Ware>() is not { breakable: true })
        {
            return;
        }

        targetObject = thing;
        if (!Conductor.bWillEnd)
        {
            sfsm.SetCurState("Attack");
        }

        bool IsOther(Collider collider) => collider.Node != Node && collider.Node.Parent != Node;
    }
}
