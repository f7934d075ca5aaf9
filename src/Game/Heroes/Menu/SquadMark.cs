using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A mode above the list of heroes, with the number of heroes who serve in it. Its template is <c>menuui/hero-squad</c>.</summary>
public sealed class SquadMark : Component
{
    public Text count;
    public Picture icon;

    /// <summary>The light that shows while the mode's heroes are picked out.</summary>
    public Node on;

    public void Show(int heroes, bool isPicked)
    {
        count.Value = Format.Number(heroes);
        icon.IsGrey = heroes == 0;
        on.SetActive(isPicked);
    }
}
