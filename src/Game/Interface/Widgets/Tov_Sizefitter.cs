using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Fits its object to what it holds each time it shows, before anybody sees it.</summary>
public sealed class Tov_Sizefitter : Component
{
    protected override void OnEnabled()
    {
        Get<FitText>()?.Rebuild();
        Get<ListLayout>()?.Rebuild();
    }
}
