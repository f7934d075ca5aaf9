using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells where a scroll view stands when the player lets go of it.</summary>
public sealed class Tov_ScrollEvent : Component
{
    /// <summary>Gets the place of the view on its content, from 0,0 to 1,1.</summary>
    public event Action<Vector2>? onEndScroll;

    protected override void OnStarted()
    {
        if (Get<ScrollView>() is { } view)
        {
            view.DragEnded.Add(() => onEndScroll?.Invoke(view.Normalised));
        }
    }
}
