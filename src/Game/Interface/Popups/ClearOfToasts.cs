using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps toasts away from its object, although that has neither words nor a button. A victory's stars are such a thing.</summary>
public sealed class ClearOfToasts : Component
{
    protected override void OnEnabled() => Tov_MessageManager.InstanceOrNone?.ClearedPlaces.Add(Node);

    protected override void OnDisabled() => Tov_MessageManager.InstanceOrNone?.ClearedPlaces.Remove(Node);
}
