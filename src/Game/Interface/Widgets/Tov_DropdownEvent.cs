using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tints the chosen entry of the drop-down on its object whenever the list opens.</summary>
public sealed class Tov_DropdownEvent : Component
{
    public Colour selectItemColor = new(0.55f, 0.61f, 0.18f);

    /// <summary>Tints the chosen entry after a click has opened the list.</summary>
    public void OnPointerClick() => Get<DropDown>()!.ChosenItem?.GetBelow<Picture>()?.Colour = selectItemColor;

    protected override void OnStarted() => Get<DropDown>()?.Opened.Add(OnPointerClick);
}
