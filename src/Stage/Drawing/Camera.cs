using System.Numerics;

namespace Stagecraft;

/// <summary>Looks at the world straight on. The active camera with the highest depth is the main one.</summary>
public sealed class Camera : Component
{
    /// <summary>World units by which a degree of turn about x or y moves the picture.</summary>
    private const float ShakePerDegree = 0.1f;

    /// <summary>Half the height of the view, in world units. With 5.7, sprites show at their own size: see <see cref="Sprite.UnitsPerWorldUnit"/>.</summary>
    [Field]
    public float Size { get; set; } = 5.7f;

    /// <summary>The colour behind everything. Only that of the main camera shows.</summary>
    [Field]
    public Colour Background { get; set; } = Colour.Black;

    /// <summary>The place in the order of drawing. A camera with a higher one draws later.</summary>
    [Field]
    public int Depth
    {
        get;
        set
        {
            field = value;
            if (IsEnabled)
            {
                // The screen puts a camera into its place when it is added.
                Stage.Screen.Remove(this);
                Stage.Screen.Add(this);
            }
        }
    }

    public static Camera? Main => Stage.Current.Screen.MainCamera;

    /// <summary>The visible part of the world, without the shake.</summary>
    public Box View => Box.Around(Node.Position, new Vector2(Size * 2 * Stage.Screen.Aspect, Size * 2));

    /// <summary>How the camera's own rotation moves the picture: one about z turns it, and one about x or y shifts it. <see cref="View"/> stays.</summary>
    internal Matrix3x2 Shake
    {
        get
        {
            Vector3 turn = Node.LocalRotation;
            return Matrix3x2.CreateRotation(turn.Z * MathF.PI / 180) * Matrix3x2.CreateTranslation(turn.Y * ShakePerDegree, -turn.X * ShakePerDegree);
        }
    }

    /// <summary>Turns a point of the world into parts of the screen: (0, 0) is the lower left corner, and (1, 1) the upper right one.</summary>
    public Vector2 WorldToViewport(Vector2 point) => (point - View.Min) / View.Size;

    public Vector2 ViewportToWorld(Vector2 point) => View.Min + (point * View.Size);

    /// <summary>The point of the screen at which a point of the world shows, in units of a window 720 high and with y up.</summary>
    public Vector2 WorldToScreen(Vector2 point) => WorldToViewport(point) * Stage.Screen.Size;

    public Vector2 ScreenToWorld(Vector2 point) => ViewportToWorld(point / Stage.Screen.Size);

    protected internal override void OnEnabled() => Stage.Screen.Add(this);

    protected internal override void OnDisabled() => Stage.Screen.Remove(this);
}
