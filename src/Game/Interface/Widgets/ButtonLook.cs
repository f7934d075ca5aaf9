using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Pales the button on its object while it would only refuse. The button still takes presses, so that it can tell what is missing.</summary>
public sealed class ButtonLook : Component
{
    /// <summary>Lies over the button with the disabled look and a label of its own.</summary>
    public Node pale;

    public bool IsReady => !pale.ActiveSelf;

    public void Show(bool ready) => pale.SetActive(!ready);
}
