using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A full-screen menu of the main scene. One shows at a time; the main UI decides which.</summary>
public class Tov_MenuUI : Component
{
    /// <summary>Which menu it is. Reserved: nothing reads it, since the main UI keeps its menus by type.</summary>
    public Tov_MenuType menuType;

    /// <summary>Whether the menu shows a loading screen of its own while it waits for its data. No menu does.</summary>
    public bool bLoading;

    /// <summary>Whether a side panel lies over the menu. Reserved: no screen reads it.</summary>
    [State]
    public bool bPaused;

    /// <summary>
    /// Whether the player may change to another menu. Only the collection of heroes can't be left, while it loads. The message that the player then gets says
    /// just that, so another menu would need one of its own.
    /// </summary>
    public virtual bool MayLeave => true;

    /// <summary>The number with which <see cref="SetMenu"/> opens the menu again after an errand. A menu that doesn't say begins on its first page.</summary>
    public virtual int Deep => 0;

    /// <summary>Runs once in each visit of the main scene, before the menu is first shown.</summary>
    public virtual void Init()
    {
    }

    /// <summary>Does nothing in any menu.</summary>
    public virtual void Reset()
    {
    }

    /// <param name="deep">A page, a tab or a menu inside this one; each menu has its own numbers.</param>
    public virtual void SetMenu(int deep) => Node.SetActive(true);

    public virtual void HideMenu() => Node.SetActive(false);

    /// <summary>Runs when a side panel opens over the menu, and when it closes. Only the panel of missions doesn't call it.</summary>
    public virtual void Pause(bool pause) => bPaused = pause;

    public virtual void BackButton() => Tov_MainUI.Instance.BackMenu();

    public virtual void HomeButton() => Tov_MainUI.Instance.BackToLobby();
}
