using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lays widgets over things of the world.</summary>
internal static class OverTarget
{
    /// <summary>Puts a widget where the camera shows a point of the world. The widget's parent must fill the screen.</summary>
    public static void Hold(Node widget, Vector2 point)
    {
        if (Camera.Main is { } camera)
        {
            Place place = widget.UsePlace();
            place.AnchorMin = place.AnchorMax = camera.WorldToViewport(point);
        }
    }
}
