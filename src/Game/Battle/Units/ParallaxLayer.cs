using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A depth of a landscape. It passes slower or faster than the ground when the camera moves, and by whole pixels, so that its pieces
/// meet without a seam. What leaves the view on one side comes back on the other, for as long as anybody walks.
/// </summary>
public sealed class ParallaxLayer : Component
{
    /// <summary>Its share of the camera's way: 0 stands still on the screen, 1 is the ground, more passes in front.</summary>
    [Field]
    public float Scroll { get; set; } = 1;

    /// <summary>Width in world units after which it begins anew; 0 for a layer that ends.</summary>
    [Field]
    public float Repeat { get; set; }

    /// <summary>World units a second by which the wind moves it to the right. Only what begins anew can drift.</summary>
    [Field]
    public float Drift { get; set; }

    /// <summary>Where the pieces stand at first, and how far to the right of that their middle is.</summary>
    private (float Place, float Middle)[] homes = [];

    protected override void OnStarted() => homes = [.. Node.Children.Select(static child => (child.LocalPosition.X, MiddleOf(child)))];

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera)
        {
            return;
        }

        float pixel = camera.Size * 2 / (Stage.Screen.Height * Stage.Screen.PixelScale);
        float x = camera.Node.Position.X;
        float middle = MathF.Round(((x * Scroll) - (Drift * Stage.Clock.Time)) / pixel) * pixel;
        Node.Position = Node.Position with { X = x - middle };
        if (Repeat > 0)
        {
            BringRound(middle);
        }
    }

    /// <param name="middle">The layer's place in the middle of the view.</param>
    private void BringRound(float middle)
    {
        for (int i = 0; i < homes.Length; i++)
        {
            Node child = Node.Children[i];
            float place = homes[i].Place + (MathF.Round((middle - homes[i].Place - homes[i].Middle) / Repeat) * Repeat);
            if (child.LocalPosition.X != place)
            {
                child.LocalPosition = new Vector2(place, child.LocalPosition.Y);
            }
        }
    }

    /// <summary>A strip of ground is drawn from its left end.</summary>
    private static float MiddleOf(Node piece) => piece.GetBelow<SpriteView>()?.Sprite is { } sprite
        ? (0.5f - sprite.Pivot.X) * sprite.Size.X / Sprite.UnitsPerWorldUnit * piece.LocalScale.X
        : 0;
}
