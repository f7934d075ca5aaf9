using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// The modes that the campaign unlocks, and the popups that tell of them.
public sealed partial class Tov_WorldMenuUI
{
    /// <summary>The seconds for which the player sees the map before a popup covers it.</summary>
    private const float PopupDelay = 5;

    /// <summary>The covers over the places of locked modes. Each says which stage unlocks its mode.</summary>
    public Node pvpButtonLock, weekButtonLock, guildButtonLock, exploreButtonLock, towerButtonLock;

    /// <summary>The popup about a new level. Reserved: nothing reads it.</summary>
    [State]
    public Tov_Popup_UserLevelup? levelupPopup;

    /// <summary>The popup about an unlocked mode. Reserved: nothing reads it.</summary>
    [State]
    public Tov_Popup_OpenContents? openContentsPopup;

    /// <summary>The modes, beginning with the one that is unlocked last.</summary>
    private Content[] contents = [];

    /// <summary>The mode whose popup is still to open, or null.</summary>
    private Content? untoldMode;

    /// <summary>Whether the popup about a new level is still to open.</summary>
    private bool isLevelUntold;

    /// <summary>
    /// Tells that a mode has been unlocked, once the player has seen the map. Whoever has found the mode by then is welcomed there instead. It runs on the game
    /// manager, so it goes on when the player opens another menu.
    /// </summary>
    /// <param name="stages">The number of stages that unlocks the mode, such as <see cref="UnlockStage.Arena"/>.</param>
    public IEnumerator<Wait> OpenContents(int stages)
    {
        Content mode = Array.Find(contents, content => content.Stages == stages)!;
        untoldMode = mode;

        // This popup can lead to the mode, where the one about a new level would lie over the welcome. So the level comes first.
        yield return Wait.For(Tov_GameManager.Instance.StartRoutine(QuietMoment.Await(PopupDelay, () => !isLevelUntold && MayAnnounce())));
        untoldMode = null;
        bool isPostponed = IsDestroyed;
        if (!isPostponed && !mode.IsFound(mainUI.curMenuType))
        {
            // It comes up by itself, so no press counts for a moment.
            Stage.Input.TakeBySurprise();
            openContentsPopup = Popups.Open<Tov_Popup_OpenContents>(popup =>
            {
                popup.contentsType = stages;
                popup.look = () => mainUI.StartRoutine(Visit(mode));
            });
        }
    }

    /// <summary>Postpones news that had no time to come, since the player has gone to a battle or closed the game. The next visit tells them.</summary>
    protected override void OnDestroyed()
    {
        if (untoldMode != null)
        {
            Stage.Preferences.Set(untoldMode.Key, 0);
        }

        if (isLevelUntold)
        {
            Stage.Preferences.Set(PreferenceKey.LevelGained, 1);
        }
    }

    /// <summary>Leads to a mode from any menu. All ways to the modes begin on this map, so the player is led here first.</summary>
    private IEnumerator<Wait> Visit(Content mode)
    {
        if (!Node.IsActive)
        {
            mainUI.ChangeMenu(Tov_MenuType.World);
            yield return Wait.Until(() => !mainUI.IsChanging);
        }

        // The menu that shows may refuse to be left, and the player may have gone elsewhere meanwhile.
        if (Node.IsActive)
        {
            mode.Enter();
        }
    }

    /// <summary>
    /// Whether news can be told now, which must cover neither a popup, a guide or the celebration of a new land nor what the player has just begun: a change of
    /// the menu, a request, a draw or a battle.
    /// </summary>
    private static bool MayAnnounce()
    {
        if (Tov_MainUI.InstanceOrNone is not { } main)
        {
            // The main scene has been left. The caller looks for that itself, and mustn't wait for ever.
            return true;
        }

        bool isCelebrating = main.curMenu is Tov_MapMenuUI { IsCelebrating: true };
        bool isBusy = isCelebrating || main.gameStart || main.IsChanging || BusySign.IsShown || main.Stage.Find<Tov_GotchaEffect>() != null;
        return !isBusy && !Tov_TutorialManager.Instance.tutorialStart && !Tov_MessageManager.Instance.IsPopupOpen;
    }

    private void PrepareLocks()
    {
        // Tower and guild have a page on this map before their own menus.
        contents =
        [
            new(UnlockStage.Tower, TutorialType.Tower_End, towerButtonLock, OnBtnTower, menu => menu == Tov_MenuType.Top || towerSelect.Node.IsActive),
            new(UnlockStage.Arena, TutorialType.pvp_End, pvpButtonLock, OnBtnPvp, static menu => menu == Tov_MenuType.Pvp),
            new(UnlockStage.Guild, TutorialType.Guild_End, guildButtonLock, OnBtnGuild, menu => menu == Tov_MenuType.Guild || (Node.IsActive && isGuildWorld)),
            new(UnlockStage.WeekDungeon, TutorialType.WeekDungeon_End, weekButtonLock, OnBtnWeekDungeon, static menu => menu == Tov_MenuType.WeekDungeon),
            new(UnlockStage.Exploration, TutorialType.Explore_End, exploreButtonLock, OnBtnExploration, static menu => menu == Tov_MenuType.Exploration),
        ];
        ShowLocks();
    }

    /// <summary>Covers the places of the modes that are still locked.</summary>
    private void ShowLocks()
    {
        foreach (Content content in contents)
        {
            content.Lock.SetActive(Campaign.CurOpenStage < content.Stages);
            if (content.Lock.GetBelow<Text>(inactiveToo: true) is { } text)
            {
                text.Value = Tov_Language.STR("value_map_lock", content.Stages.ToString(CultureInfo.InvariantCulture));
            }
        }
    }

    /// <summary>
    /// Announces the mode that was unlocked last, and no earlier one. This device may not know yet what the player has heard elsewhere, but a mode in which the
    /// player has been is no news.
    /// </summary>
    private void CheckContentsOpen()
    {
        ShowLocks();
        Preferences seen = Stage.Preferences;
        if (Array.Find(contents, static content => Campaign.CurOpenStage >= content.Stages) is not { } latest)
        {
            // A new player hears of every mode, whatever another player of this computer has heard.
            Array.ForEach(contents, content => seen.Set(content.Key, 0));
        }
        else if (seen.GetInt(latest.Key) != 1)
        {
            seen.Set(latest.Key, 1);
            if (!Tov_TutorialManager.Instance.CheckContentsTutorial((int)latest.Introduced))
            {
                Tov_GameManager.Instance.StartRoutine(OpenContents(latest.Stages));
            }
        }
    }

    /// <summary>
    /// Announces a level that the player has gained in the last battle. Without one it uses the moment to ask whether this login still holds.
    /// </summary>
    private void CheckLevelUp()
    {
        Tov_GameManager manager = Tov_GameManager.Instance;
        if (Stage.Preferences.GetInt(PreferenceKey.LevelGained) != 1)
        {
            manager.CheckSection();
            return;
        }

        // Every level that can be gained is at least the second as players read it, so this always completes the second of the two achievements.
        manager.GoogleAcivement(Player.level + 1);
        Stage.Preferences.Set(PreferenceKey.LevelGained, 0);
        manager.StartRoutine(LevelUpPoup());
    }

    /// <summary>Opens the popup about a new level, once the player has seen the map and presses nothing there.</summary>
    private IEnumerator<Wait> LevelUpPoup()
    {
        isLevelUntold = true;
        yield return Wait.For(Tov_GameManager.Instance.StartRoutine(QuietMoment.Await(PopupDelay, MayAnnounce)));
        isLevelUntold = false;
        bool isPostponed = IsDestroyed;
        if (!isPostponed)
        {
            Stage.Input.TakeBySurprise();
            levelupPopup = Popups.Open<Tov_Popup_UserLevelup>(static popup => popup.closed = QuietMoment.EndNews);
        }
    }

    /// <summary>A mode that the campaign unlocks.</summary>
    /// <param name="Stages">The number of stages that unlocks it.</param>
    /// <param name="Introduced">The flag of a player who has been there.</param>
    /// <param name="Lock">The cover over its place.</param>
    /// <param name="Enter">Does what the button of its place does.</param>
    /// <param name="IsFound">Whether a player in this menu is looking at the mode already.</param>
    private sealed record Content(int Stages, TutorialType Introduced, Node Lock, Action Enter, Predicate<Tov_MenuType> IsFound)
    {
        /// <summary>The preference that is 1 once the mode has been announced.</summary>
        public string Key => UnlockStage.AnnouncedKey(Stages);
    }
}
