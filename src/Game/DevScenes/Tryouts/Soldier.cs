using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>
/// The simplest unit: it marches until it touches a character of another side, then attacks for ever. The first attack begins when the unit has
/// come to rest. The end of each attack's clip then begins the next one, by way of <see cref="ActorEvent"/>.
/// </summary>
public sealed class Soldier : Component
{
    public Animator animator;

    /// <summary>The way in one step of the physics, in world units.</summary>
    public float dir;

    [State]
    public bool bAttack, move;

    /// <summary>The number of the attack, from 1 to 3, or 0 while none is chosen.</summary>
    [State]
    public int attackType;

    /// <summary>Begins one of the three attacks, by chance. Before the unit has met an enemy, nothing happens.</summary>
    public void ChooseAttack()
    {
        if (bAttack)
        {
            const int Attacks = 3;
            attackType = Chance.Whole(1, Attacks + 1);
            animator.SetNumber("Attack", attackType);
        }
    }

    protected override void OnStarted() => move = true;

    protected override void OnPhysics()
    {
        if (move)
        {
            Node.LocalPosition += new Vector2(dir, 0);
        }
    }

    protected override void OnTouchEnter(Collider other)
    {
        if (other.Node is { Name: "character", Tag: not "Ground" } && other.Node.Tag != Node.Tag)
        {
            Log.Info("EnemyFound");
            animator.SetFlag("run", false);
            bAttack = true;
            move = false;
        }
    }

    protected override void OnUpdate()
    {
        bool hasAttacked = attackType != 0;
        if (!hasAttacked && animator.IsInState("idle"))
        {
            ChooseAttack();
        }
    }
}

/// <summary>Receives the events of the prototype's clips.</summary>
public sealed class ActorEvent : Component
{
    public Animator animator;
    public Soldier soldier;

    public void AttackStrike() => Log.Info("Attack Strike!!");

    /// <summary>Goes on with the next attack.</summary>
    public void AttackEnd() => soldier.ChooseAttack();

    protected override void OnStarted()
    {
        animator.SetFlag("run", true);

        // So the prototype neither falls nor strikes at first. Its graph would begin with these numbers anyway.
        animator.SetNumber("die", 0);
        animator.SetNumber("Attack", 0);
    }
}
