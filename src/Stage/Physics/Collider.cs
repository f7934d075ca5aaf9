using System.Numerics;

namespace Stagecraft;

/// <summary>
/// A shape that notices others. Its layer and tag are those of its node; boxes and capsules stand upright whatever the node's turn.
/// When two of different nodes overlap, the components on both hear of it: see <see cref="Component.OnTouchEnter"/>.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>The middle of the shape, seen from the node's place.</summary>
    [Field]
    public Vector2 Offset { get; set; }

    public Vector2 Centre => Node.ToWorld(Offset);

    public Box Bounds => Shape.Bounds;

    /// <summary>The shape as it stands in the world now.</summary>
    internal abstract Shape Shape { get; }

    /// <summary>The layer in whose list the physics world holds the collider.</summary>
    internal int ListedLayer { get; set; }

    /// <summary>Counts the colliders in the order in which they came. It decides which of two touching colliders is told first.</summary>
    internal long Number { get; private set; }

    /// <summary>Whether some component on the node wants to hear of touches.</summary>
    internal bool Listens { get; private set; }

    /// <summary>Called when a component that wants to hear of touches begins to work on the node, which may be after the collider did.</summary>
    internal void Listen() => Listens = true;

    protected internal override void OnEnabled()
    {
        Number = Stage.NextColliderNumber();
        Listens = false;
        foreach (Component component in Node.Components)
        {
            Listens |= component.Moments.Touches;
        }

        Stage.Physics.Add(this);
    }

    protected internal override void OnDisabled() => Stage.Physics.Remove(this);
}

public sealed class CircleCollider : Collider
{
    [Field]
    public float Radius { get; set; } = 0.5f;

    internal override Shape Shape => new(Centre, Half: Vector2.Zero, Rim: Radius * Math.Abs(Node.Scale.X));
}

public sealed class BoxCollider : Collider
{
    [Field]
    public Vector2 Size { get; set; } = Vector2.One;

    internal override Shape Shape => new(Centre, Half: Vector2.Abs(Size * Node.Scale) / 2, Rim: 0);
}

/// <summary>A box whose two shorter sides are half circles. Reserved: no template has one.</summary>
public sealed class CapsuleCollider : Collider
{
    [Field]
    public Vector2 Size { get; set; } = new(1, 2);

    internal override Shape Shape
    {
        get
        {
            Vector2 half = Vector2.Abs(Size * Node.Scale) / 2;
            float radius = Math.Min(half.X, half.Y);
            return new Shape(Centre, half - new Vector2(radius), radius);
        }
    }
}
