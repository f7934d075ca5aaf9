using System.Numerics;

namespace Stagecraft;

// Where the node stands in the world.
public sealed partial class Node
{
    private Vector2 localPosition;
    private Vector3 localRotation;
    private Vector2 localScale = Vector2.One;
    private Matrix3x2 world = Matrix3x2.Identity;
    private bool worldDirty = true;

    /// <summary>The rectangle of a widget, or null for an object of the world.</summary>
    public Place? Place { get; private set; }

    /// <summary>
    /// Makes the node a widget's rectangle, unless it is one already. A new rectangle lies in the middle of the parent's, wherever the node was before.
    /// </summary>
    public Place UsePlace()
    {
        if (Place == null)
        {
            Place = new Place(this);
            ForgetPlacement();
        }

        return Place;
    }

    /// <summary>The place seen from the parent. For a widget it is that of its pivot, seen from the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get => Place?.LocalPosition ?? localPosition;
        set
        {
            if (Place != null)
            {
                Place.LocalPosition = value;
            }
            else if (localPosition != value)
            {
                localPosition = value;
                ForgetPlacement();
            }
        }
    }

    /// <summary>The turn about x, y and z in degrees. Half a turn about y mirrors the node, and z turns it against the clock.</summary>
    public Vector3 LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation != value)
            {
                localRotation = value;
                ForgetPlacement();
            }
        }
    }

    public Vector2 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale != value)
            {
                localScale = value;
                ForgetPlacement();
            }
        }
    }

    /// <summary>Sets place, turn about z and scale at once, for animations. Only for objects of the world: a widget has its place in <see cref="Place"/>.</summary>
    internal void Pose(Vector2 position, float turn, Vector2 scale)
    {
        localPosition = position;
        localRotation.Z = turn;
        localScale = scale;
        ForgetPlacement();
    }

    public Vector2 Position
    {
        get => World.Translation;
        set => LocalPosition = parent == null ? value : parent.ToLocal(value);
    }

    /// <summary>The turn in degrees, with those of the parents.</summary>
    public Vector3 Rotation
    {
        get => parent == null ? localRotation : parent.Rotation + localRotation;
        set => LocalRotation = parent == null ? value : value - parent.Rotation;
    }

    public Vector2 Scale => parent == null ? localScale : parent.Scale * localScale;

    /// <summary>The matrix that leads from this node's coordinates to those of the world.</summary>
    public Matrix3x2 World
    {
        get
        {
            if (worldDirty)
            {
                Matrix3x2 local = LocalMatrix();
                world = parent == null ? local : local * parent.World;
                worldDirty = false;
            }

            return world;
        }
    }

    /// <summary>The direction in which the node looks: its x axis in the world, with a length of 1.</summary>
    public Vector2 Right
    {
        get
        {
            Matrix3x2 m = World;
            var right = new Vector2(m.M11, m.M12);
            float length = right.Length();
            return length > 0 ? right / length : Vector2.UnitX;
        }
    }

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, World);

    public Vector2 ToLocal(Vector2 point) =>
        Matrix3x2.Invert(World, out Matrix3x2 inverse) ? Vector2.Transform(point, inverse) : Vector2.Zero;

    private Matrix3x2 LocalMatrix()
    {
        Vector2 position = Place?.LocalPosition ?? localPosition;

        // Turned about y or x, the node looks narrower or lower, and mirrored beyond a quarter.
        float flip = localRotation.Y == 0 ? 1 : CosDegrees(localRotation.Y);
        float width = localScale.X;
        float height = localRotation.X == 0 ? localScale.Y : localScale.Y * CosDegrees(localRotation.X);
        if (localRotation.Z == 0)
        {
            return new Matrix3x2(width * flip, 0, 0, height, position.X, position.Y);
        }

        // The turn about x comes first, then the one about z. The one about y is last, so it mirrors what the others give.
        (float sin, float cos) = MathF.SinCos(localRotation.Z * (MathF.PI / 180));
        return new Matrix3x2(cos * width * flip, sin * width, -sin * height * flip, cos * height, position.X, position.Y);
    }

    /// <summary>The cosine of an angle. For half a turn, which mirrors, it is exactly -1, so that nothing gets a hair narrower.</summary>
    private static float CosDegrees(float degrees) => degrees is 180 or -180 ? -1 : MathF.Cos(degrees * (MathF.PI / 180));

    /// <summary>Forgets the placement that was worked out for the node and all below it, because the node's own or a parent's has changed.</summary>
    internal void ForgetPlacement()
    {
        if (worldDirty && Place == null)
        {
            // Nobody has read the placement since it was last forgotten. A child's placement can't be read without it, so the children's are forgotten too. A
            // widget's children may have read only its size, so widgets always tell them.
            return;
        }

        worldDirty = true;
        Place?.ForgetSize();
        for (int i = 0; i < children.Count; i++)
        {
            children[i].ForgetPlacement();
        }
    }
}
