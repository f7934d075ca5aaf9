using System.Numerics;

namespace Stagecraft;

/// <summary>Lets its node fly and fall. Nothing in its way stops it, only code does.</summary>
public sealed class Body : Component
{
    [Field]
    public float Mass { get; set; } = 1;

    [Field]
    public float GravityScale { get; set; } = 1;

    [Field]
    public Vector2 Velocity { get; set; }

    public void Push(Vector2 impulse) => Velocity += impulse / Mass;

    /// <summary>
    /// Lets a force act once, for a step of <see cref="Clock.FixedStep"/>. A frame is shorter, so a force that acts in every frame would be too strong.
    /// </summary>
    public void Force(Vector2 force) => Velocity += force / Mass * Clock.FixedStep;

    internal void Fly(float seconds, Vector2 gravity)
    {
        Velocity += gravity * (GravityScale * seconds);
        if (Velocity != Vector2.Zero)
        {
            Node.Position += Velocity * seconds;
        }
    }

    protected internal override void OnEnabled() => Stage.Physics.Add(this);

    protected internal override void OnDisabled() => Stage.Physics.Remove(this);
}
