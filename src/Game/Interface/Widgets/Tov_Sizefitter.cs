using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Fits the size of its object to the content each time the object shows. Reserved: no template has it.</summary>
public sealed class Tov_Sizefitter : Component
{
    protected override void OnEnabled()
    {
        Get<FitText>()?.Rebuild();
        Get<ListLayout>()?.Rebuild();
    }
}
