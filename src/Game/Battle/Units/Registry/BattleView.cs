using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// What the player sees of a battle. The window's shape counts as it was when the battle began: what is in view decides about shots
/// and markers, so a battle goes the same way in whatever window it is played on.
/// </summary>
public sealed class BattleView(Screen screen)
{
    /// <summary>Height of the screen's upper panels, of 720. Nothing of the fight goes behind them.</summary>
    public const float Panels = 170;

    private readonly Clock clock = Stage.Current.Clock;
    private long frame = -1;
    private Camera? camera;
    private Box box;

    public Vector2 ScreenSize { get; } = screen.Size;

    /// <summary>At least twice as wide as high.</summary>
    public bool IsWide => (int)ScreenSize.X / (int)ScreenSize.Y > 1;

    /// <summary>The visible part of the world; null while no camera looks at it.</summary>
    public Box? World
    {
        get
        {
            Refresh();
            return camera == null ? null : box;
        }
    }

    /// <summary>Where in the world the upper panels begin.</summary>
    public float? Ceiling => World is { } seen ? seen.Max.Y - (seen.Size.Y * Panels / screen.Height) : null;

    /// <summary>In parts of the view: 0,0 is the lower left corner, 1,1 the upper right one.</summary>
    public Vector2 ToPart(Vector2 point) => World is { } seen ? (point - seen.Min) / seen.Size : new Vector2(0.5f);

    /// <summary>Without a camera everything counts as seen.</summary>
    public bool Shows(SpriteView sprite) => World is not { } seen || seen.Overlaps(sprite.Bounds);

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
