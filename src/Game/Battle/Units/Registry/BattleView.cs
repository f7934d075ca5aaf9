using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The part of a battle that the player sees. Some shots end when they leave it, so the battle depends on it. The shape that the window had at the
/// beginning therefore counts until the end, even if the player changes the window.
/// </summary>
public sealed class BattleView(Screen screen)
{
    /// <summary>The height of the screen's upper panels, on a screen of 720. Nothing of the fight must be behind them.</summary>
    public const float Panels = 170;

    private readonly Clock clock = Stage.Current.Clock;
    private long frame = -1;
    private Camera? camera;
    private Box box;

    public Vector2 ScreenSize { get; } = screen.Size;

    /// <summary>Whether the screen is at least twice as wide as high.</summary>
    public bool IsWide => ScreenSize.X >= 2 * ScreenSize.Y;

    /// <summary>The visible part of the world, or null while there is no camera.</summary>
    public Box? World
    {
        get
        {
            Refresh();
            return camera == null ? null : box;
        }
    }

    /// <summary>The height in the world at which the upper panels begin.</summary>
    public float? Ceiling => World is { } seen ? seen.Max.Y - (seen.Size.Y * Panels / screen.Height) : null;

    /// <summary>A point of the world in parts of the view: (0, 0) is the lower left corner and (1, 1) the upper right one.</summary>
    public Vector2 ToPart(Vector2 point) => World is { } seen ? (point - seen.Min) / seen.Size : new Vector2(0.5f);

    /// <summary>Whether a sprite is in view. Without a camera everything is.</summary>
    public bool Shows(SpriteView sprite) => World is not { } seen || seen.Overlaps(sprite.Bounds);

    /// <summary>Works out the visible part, once in each frame.</summary>
    private void Refresh()
    {
        if (frame == clock.Frame)
        {
            return;
        }

        frame = clock.Frame;
        camera = screen.MainCamera;
        if (camera != null)
        {
            float height = camera.Size * 2;
            box = Box.Around(camera.Node.Position, new Vector2(height * ScreenSize.X / ScreenSize.Y, height));
        }
    }
}
