namespace Hollin.TovRPG;

/// <summary>
/// A page that belongs to a <see cref="Tab"/>, which shows and hides it. So opening and closing it, unlike other pages, leaves its object alone.
/// </summary>
public class Tov_TabPanelUI : Tov_PageUI
{
    public override void Open()
    {
    }

    public override void Close()
    {
    }
}
