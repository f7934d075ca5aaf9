using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells where the scroll view on its object stands when the player lets go of it. Reserved: no template has it.</summary>
public sealed class Tov_ScrollEvent : Component
{
    /// <summary>Runs when the player lets go of the view, and gets its place on the content, from (0, 0) to (1, 1).</summary>
    public event Action<Vector2>? onEndScroll;

    public void OnEndDrag() => onEndScroll?.Invoke(Get<ScrollView>()!.Normalised);

    protected override void OnStarted() => Get<ScrollView>()?.DragEnded.Add(OnEndDrag);
}
