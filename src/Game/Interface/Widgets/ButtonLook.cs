using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows the button of its object pale while it can't do its work. The button still takes presses, so that it can tell what is missing.
/// </summary>
public sealed class ButtonLook : Component
{
    /// <summary>The pale look over the button, with a label of its own.</summary>
    public Node pale;

    public bool IsReady => !pale.ActiveSelf;

    public void Show(bool ready) => pale.SetActive(!ready);
}
