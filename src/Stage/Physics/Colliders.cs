using System.Numerics;

namespace Stagecraft;

/// <summary>A shape that notices others. Layer and tag are those of its node.</summary>
public abstract class Collider : Component
{
    /// <summary>Middle of the shape, from the node's place.</summary>
    [Field]
    public Vector2 Offset { get; set; }

    public abstract Box Bounds { get; }

    public abstract bool Contains(Vector2 point);
}

public sealed class CircleCollider : Collider
{
    [Field]
    public float Radius { get; set; } = 0.5f;

    public override Box Bounds => Box.Around(Node.ToWorld(Offset), new Vector2(Radius * 2) * Vector2.Abs(Node.Scale));

    public override bool Contains(Vector2 point) =>
        Vector2.Distance(point, Node.ToWorld(Offset)) <= Radius * Math.Abs(Node.Scale.X);
}

public sealed class BoxCollider : Collider
{
    [Field]
    public Vector2 Size { get; set; } = Vector2.One;

    public override Box Bounds => Box.Around(Node.ToWorld(Offset), Size * Vector2.Abs(Node.Scale));

    public override bool Contains(Vector2 point) => Bounds.Contains(point);
}

/// <summary>A box with round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    [Field]
    public Vector2 Size { get; set; } = new(1, 2);

    public override Box Bounds => Box.Around(Node.ToWorld(Offset), Size * Vector2.Abs(Node.Scale));

    public override bool Contains(Vector2 point) => Bounds.Contains(point);
}

/// <summary>Flies freely: nothing stops it but code.</summary>
public sealed class Body : Component
{
    [Field]
    public float Mass { get; set; } = 1;

    [Field]
    public float GravityScale { get; set; } = 1;

    public Vector2 Velocity { get; set; }

    public void Push(Vector2 impulse) => Velocity += impulse / Mass;

    /// <summary>A force that acts for one step.</summary>
    public void Force(Vector2 force) => Velocity += force / Mass * Clock.FixedStep;
}
