using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A layer of a landscape. When the camera moves, it moves more slowly or faster than the ground, and by whole pixels, so that there is no gap
/// between its pieces. A piece that leaves the view on one side comes back on the other.
/// </summary>
public sealed class ParallaxLayer : Component
{
    /// <summary>
    /// The part of the camera's way by which the layer passes: 0 stands still on the screen, 1 is the ground, and more is in front of it.
    /// </summary>
    [Field]
    public float Scroll { get; set; } = 1;

    /// <summary>The width after which the layer repeats itself, in world units, or 0 for a layer that doesn't.</summary>
    [Field]
    public float Repeat { get; set; }

    /// <summary>
    /// The speed at which the wind moves the layer to the right, in world units a second. Only a layer that repeats itself can drift.
    /// </summary>
    [Field]
    public float Drift { get; set; }

    /// <summary>The first places of the pieces, and how far to the right of them the pieces' middles are.</summary>
    private (float Place, float Middle)[] homes = [];

    protected override void OnStarted() => homes = [.. Node.Children.Select(static child => (child.LocalPosition.X, MiddleOf(child)))];

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera)
        {
            return;
        }

        // The size of a pixel in the world.
        float pixel = camera.Size * 2 / (Stage.Screen.Height * Stage.Screen.PixelScale);
        float x = camera.Node.Position.X;

        // The point of the layer that is in the middle of the view, to a whole pixel.
        float drifted = Drift * Stage.Clock.Time;
        float middle = MathF.Round(((x * Scroll) - drifted) / pixel) * pixel;
        Node.Position = Node.Position with { X = x - middle };
        if (Repeat > 0)
        {
            BringRound(middle);
        }
    }

    /// <summary>Brings the pieces that have left the view back on its other side.</summary>
    /// <param name="middle">The layer's place in the middle of the view.</param>
    private void BringRound(float middle)
    {
        for (int i = 0; i < homes.Length; i++)
        {
            Node child = Node.Children[i];

            // The piece may stand at its first place, or any number of repeats away from it. It takes the place nearest to the middle of the view.
            float repeats = MathF.Round((middle - homes[i].Place - homes[i].Middle) / Repeat);
            float place = homes[i].Place + (repeats * Repeat);

            // Most pieces stay where they are, and setting a place costs time.
            if (child.LocalPosition.X != place)
            {
                child.LocalPosition = new Vector2(place, child.LocalPosition.Y);
            }
        }
    }

    /// <summary>How far to the right of its place the middle of a piece is. A strip of ground, for example, is drawn from its left end.</summary>
    private static float MiddleOf(Node piece)
    {
        if (piece.GetBelow<SpriteView>()?.Sprite is not { } sprite)
        {
            return 0;
        }

        float fromPivotToMiddle = (0.5f - sprite.Pivot.X) * sprite.Size.X / Sprite.UnitsPerWorldUnit;
        return fromPivotToMiddle * piece.LocalScale.X;
    }
}
