using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps the whole design of a canvas in view: a wide window keeps its height, a narrow one its width.</summary>
public sealed class FitDesign : Component
{
    protected override void OnEnabled() => Fit();

    protected override void OnUpdate() => Fit();

    private void Fit()
    {
        if (Get<Canvas>() is { } canvas)
        {
            canvas.Match = Stage.Screen.Aspect < canvas.DesignSize.X / canvas.DesignSize.Y ? 0 : 1;
        }
    }
}
