using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The parts of a unit's model that are asked for in every frame.</summary>
internal sealed class UnitModel
{
    public UnitModel(Tov_Soldier soldier)
    {
        Animator = soldier.anim;
        Body = Animator.Node.Find("unit/body");
        Collider = Animator.Get<BoxCollider>();
        Sorting = Animator.Get<Tov_ObjectSorting>();
        if (Body == null)
        {
            Log.Error($"body is null {soldier.unit.id}");
        }
    }

    public Animator Animator { get; }

    public Node? Body { get; }

    /// <summary>What others reach and hit.</summary>
    public BoxCollider? Collider { get; }

    public Tov_ObjectSorting? Sorting { get; }
}
