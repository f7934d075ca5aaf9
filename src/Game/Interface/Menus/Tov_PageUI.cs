using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page of a menu. The menu opens and closes it.</summary>
public class Tov_PageUI : Component
{
    /// <summary>The page's number in its menu. Only the pages of the guild's shop need it.</summary>
    public int pageType;

    /// <summary>The page's menu. It is null where no page needs it: in the heroes' menu, the calendar and the event shop.</summary>
    public Tov_MenuUI? menuUI;

    /// <summary>Whether the page is open. It is always false for a <see cref="Tov_TabPanelUI"/>, which its tab shows and hides.</summary>
    [State]
    public bool bOpen;

    /// <summary>Prepares the page before it first opens. The calendar and the event shop call it again at midnight, and the heroes' menu never does.</summary>
    public virtual void InitPanel()
    {
    }

    public virtual void Open()
    {
        Node.SetActive(true);
        bOpen = true;
    }

    public virtual void Close()
    {
        Node.SetActive(false);
        bOpen = false;
    }

    /// <summary>
    /// Runs when the back key is pressed, but only in the menus of the heroes, the guild and the towers: the others don't ask their pages. Returns true if the
    /// page has used the key, so that the menu stays open.
    /// </summary>
    public virtual bool Back() => false;
}
