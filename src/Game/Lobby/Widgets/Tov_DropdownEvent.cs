/*
 * Polls the drop-down on each update and acts only when its open state has changed.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tints the chosen entry of a drop-down's list whenever it opens.</summary>
public sealed class Tov_DropdownEvent : Component
{
    public Colour selectItemColor = new(0.55f, 0.61f, 0.18f);

    private bool wasOpen;

    protected override void OnUpdate()
    {
        if (Get<DropDown>() is not { } list || list.IsOpen == wasOpen)
        {
            return;
        }

        wasOpen = list.IsOpen;
        // Value 2 looks for "Option 2"; if that is missing, there is no second try until the list
        // reopens.
        if (wasOpen && list.Item?.Parent?.Find($"Option {list.Value}")?.GetBelow<Picture>() is { } picture)
        {
            picture.Colour = selectItemColor;
        }
    }
}
