using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page of a menu. The menu opens and closes it.</summary>
public class Tov_PageUI : Component
{
    /// <summary>The page's number in its menu. Only the pages of the guild's shop need it.</summary>
    public int pageType;

    /// <summary>The page's menu. It is null where no page needs it: in the heroes' menu, the calendar and the event shop.</summary>
    public Tov_MenuUI? menuUI;

    [State]
    public bool bOpen;

    /// <summary>Runs once, when the menu prepares its pages.</summary>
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
