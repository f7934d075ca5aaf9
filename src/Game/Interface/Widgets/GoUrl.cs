using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Opens the players' forum in the browser as soon as its object shows. Reserved: no template has it.</summary>
public sealed class GoUrl : Component
{
    protected override void OnStarted() => Stage.Device.OpenAddress(Tov_GameManager.Instance.cafeURL);
}
