using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Fits the size of its object to the content each time the object shows. No template has it at present.</summary>
public sealed class Tov_Sizefitter : Component
{
    protected override void OnEnabled()
    {
        Get<FitText>()?.Rebuild();
        Get<ListLayout>()?.Rebuild();
    }
}
