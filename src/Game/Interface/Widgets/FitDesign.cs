using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps the whole design of a canvas in view: a wide window keeps its height, a narrow one its width.</summary>
public sealed class FitDesign : Component
{
    /// <summary>Values of <see cref="Canvas.Match"/>.</summary>
    private const float KeepWidth = 0, KeepHeight = 1;

    protected override void OnEnabled() => Fit();

    protected override void OnUpdate() => Fit();

    private void Fit()
    {
        if (Get<Canvas>() is { } canvas)
        {
            bool isNarrow = Stage.Screen.Aspect < canvas.DesignSize.X / canvas.DesignSize.Y;
            canvas.Match = isNarrow ? KeepWidth : KeepHeight;
        }
    }
}
