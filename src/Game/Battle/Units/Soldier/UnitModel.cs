using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The parts of a unit's model that are needed in every frame.</summary>
internal sealed class UnitModel
{
    public UnitModel(Tov_Soldier soldier)
    {
        Animator = soldier.anim;
        Figure = Animator.Node.Find("unit");
        Torso = Animator.Node.Find("unit/body");
        Collider = Animator.Get<BoxCollider>();
        Sorting = Animator.Get<Tov_ObjectSorting>();
        if (Torso == null)
        {
            Log.Error($"body is null {soldier.unit.id}");
        }
    }

    public Animator Animator { get; }

    /// <summary>The object with all that can be seen of the unit, with its gauges and its shadow.</summary>
    public Node? Figure { get; }

    public Node? Torso { get; }

    /// <summary>The collider of the body, which others reach and hit.</summary>
    public BoxCollider? Collider { get; }

    public Tov_ObjectSorting? Sorting { get; }
}
