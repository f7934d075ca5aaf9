using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A walker on the field who belongs to no side.</summary>
public class Tov_NPC : Component
{
    /// <summary>Moves the walker as a whole. Figures that belong to it, such as the one who pulls a cart, may have animators of their own.</summary>
    public Animator? animator;

    /// <summary>The number by which the battle's events call the walker.</summary>
    [State]
    public int ID;

    /// <summary>The direction of the walk: (1, 0) to the right, or (-1, 0) to the left.</summary>
    [State]
    public Vector2 direction;

    /// <summary>
    /// The distance that the walker covers in each frame, in world units. It stays the same when the battle runs faster, so the army then passes
    /// the walker sooner.
    /// </summary>
    [State]
    public float speed;

    /// <summary>Whether the walker has begun to move.</summary>
    [State]
    public bool start;

    /// <summary>Whether the walker has come to its end. It then stands still.</summary>
    [State]
    public bool dead;

    /// <summary>Whether the walker's picture looks to the right as long as it isn't turned.</summary>
    protected virtual bool LooksRight => false;

    /// <summary>Sets the walker up. It is called once, when the walker stands at its place.</summary>
    public virtual void SetNPC() => TurnPicture();

    /// <summary>Lets the walker begin to move.</summary>
    public virtual void Play() => start = true;

    /// <summary>Moves the walker by its <see cref="speed"/>, unless the battle pauses. It is called in each frame of the walk.</summary>
    protected void Step()
    {
        if (Stage.Clock.Delta > 0)
        {
            Node.Position += direction * speed;
        }
    }

    /// <summary>Turns the picture into the direction of the walk.</summary>
    protected void TurnPicture()
    {
        bool walksRight = direction == Vector2.UnitX;
        Node.Rotation = Node.Rotation with { Y = walksRight == LooksRight ? 0 : 180 };
    }

    /// <summary>Lets all figures of the walker play that they walk or stand.</summary>
    protected void ShowWalking(bool on)
    {
        foreach (Animator puppet in Node.GetAllBelow<Animator>(inactiveToo: true))
        {
            puppet.SetFlag("walk", on);
        }
    }
}
