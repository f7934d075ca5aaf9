using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Moves the scene's camera over the sea: dragging pans, and the wheel zooms around the pointer.</summary>
public sealed class Tov_WarMapCamera : Component
{
    /// <summary>The limits of <see cref="zoom"/>.</summary>
    private const float Nearest = 3, Farthest = 8;

    /// <summary>The factor by which one notch of the wheel changes the zoom.</summary>
    private const float ZoomForTurn = 0.9f;

    /// <summary>How far the middle of the view may be from that of the sea, in cells.</summary>
    private const float Range = 20;

    /// <summary>The part of the remaining way that a glide covers in a frame. All frames of the game are equally long.</summary>
    private const float Easing = 0.16f;

    /// <summary>Half the height of the view, in cells.</summary>
    public float zoom = 5;

    public Colour backColor, backColorGray;

    [State]
    public Camera mapCamera;

    /// <summary>Where the view glides, and then stays. It is null once the view has been moved in another way.</summary>
    private (Vector2 Place, float Zoom)? goal;

    /// <summary>The point of the screen at which the pointer went down on the sea, or null while it isn't held there.</summary>
    private Vector2? pressedAt;

    private bool isDragging;

    /// <summary>The zoom that the player has chosen with the wheel.</summary>
    private float chosenZoom;

    /// <summary>Whether the pointer went up in this frame, on the sea and without having dragged it.</summary>
    public bool WasTapped { get; private set; }

    public void BackColor(bool gray) => mapCamera.Background = gray ? backColorGray : backColor;

    public void JumpTo(Vector2 place)
    {
        goal = null;
        Show(place, zoom);
    }

    /// <summary>Moves the view to a place over the next frames, at the zoom that the player has chosen.</summary>
    /// <param name="place">The place in the world.</param>
    /// <param name="leastZoom">The least zoom at the end of the glide, even if the player has chosen less.</param>
    public void GlideTo(Vector2 place, float leastZoom = Nearest) => goal = (place, Math.Max(chosenZoom, leastZoom));

    /// <summary>Follows this frame's pointer and wheel, and goes on with a glide.</summary>
    public void CheckTouch()
    {
        Input input = Stage.Input;
        Drag(input);
        if (input.Zoom != 0 && input.WidgetAt(input.Pointer) == null)
        {
            ZoomAroundPointer(input);
        }

        if (goal is { } to)
        {
            Show(Vector2.Lerp(mapCamera.Node.Position, to.Place, Easing), float.Lerp(zoom, to.Zoom, Easing));
        }
    }

    protected override void OnCreated() => (mapCamera, chosenZoom) = (Camera.Main!, zoom);

    private void Drag(Input input)
    {
        if (input.WentDown)
        {
            pressedAt = input.IsOnWidget ? null : input.Pointer;
            isDragging = false;
        }
        else if (pressedAt is { } start)
        {
            Vector2 sincePress = input.Pointer - start;
            if (isDragging || sincePress.Length() >= input.DragThreshold)
            {
                // The first step also covers the way that the pointer went before this counted as dragging.
                Vector2 moved = isDragging ? input.Moved : sincePress;
                isDragging = true;
                float cellsPerUnit = 2 * zoom / Stage.Screen.Height;
                JumpTo(mapCamera.Node.Position - (moved * cellsPerUnit));
            }
        }

        WasTapped = input.WentUp && pressedAt != null && !isDragging;
        pressedAt = input.IsHeld ? pressedAt : null;
    }

    /// <summary>Changes the zoom, and keeps the point of the sea that lies under the pointer in its place.</summary>
    private void ZoomAroundPointer(Input input)
    {
        Vector2 pointed = input.PointerInWorld;
        Show(mapCamera.Node.Position, zoom * MathF.Pow(ZoomForTurn, input.Zoom));
        JumpTo(mapCamera.Node.Position + pointed - input.PointerInWorld);
        chosenZoom = zoom;
    }

    /// <summary>Shows a place at a zoom, both within their limits.</summary>
    private void Show(Vector2 place, float size)
    {
        mapCamera.Size = zoom = Math.Clamp(size, Nearest, Farthest);
        mapCamera.Node.Position = Vector2.Clamp(place, new Vector2(-Range), new Vector2(Range));
    }
}
