using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// What the campaign has opened so far, and the popups that tell of it.
public sealed partial class Tov_WorldMenuUI
{
    /// <summary>Seconds for which the player sees the map before a popup covers it.</summary>
    private const float PopupDelay = 5;

    /// <summary>They lie over what is still closed and say what opens it.</summary>
    public Node pvpButtonLock, weekButtonLock, guildButtonLock, exploreButtonLock, towerButtonLock;

    [State]
    public Tov_Popup_UserLevelup? levelupPopup;

    [State]
    public Tov_Popup_OpenContents? openContentsPopup;

    /// <summary>The modes, beginning with the one that takes the most stages.</summary>
    private Content[] contents = [];

    /// <summary>Tells that something has opened, once the player has seen the map.</summary>
    /// <param name="type">The stages that it took.</param>
    public IEnumerator<Wait> OpenContents(int type)
    {
        yield return Wait.Seconds(PopupDelay);
        yield return Wait.Until(MayAnnounce);
        if (Tov_MainUI.InstanceOrNone == null)
        {
            // The player is in a battle by now, so the next visit announces it.
            Stage.Current.Preferences.Set(Array.Find(contents, content => content.Stages == type)!.Key, 0);
        }
        else
        {
            openContentsPopup = Popups.Open<Tov_Popup_OpenContents>(popup => (popup.contentsType, popup.look) = (type, Node.IsActive ? WayTo(type) : null));
        }
    }

    private Action? WayTo(int type) => type switch
    {
        UnlockStage.Exploration => OnBtnExploration,
        UnlockStage.WeekDungeon => OnBtnWeekDungeon,
        UnlockStage.Guild => OnBtnGuild,
        UnlockStage.Arena => OnBtnPvp,
        UnlockStage.Tower => OnBtnTower,
        _ => null,
    };

    /// <summary>News never cover a popup that the player is busy with. True as well when the main scene is over.</summary>
    private static bool MayAnnounce() => Tov_MainUI.InstanceOrNone is not { } main || !(main.gameStart || Tov_MessageManager.Instance.IsPopupOpen);

    private void PrepareLocks()
    {
        contents =
        [
            new(UnlockStage.Tower, towerButtonLock),
            new(UnlockStage.Arena, pvpButtonLock),
            new(UnlockStage.Guild, guildButtonLock),
            new(UnlockStage.WeekDungeon, weekButtonLock),
            new(UnlockStage.Exploration, exploreButtonLock),
        ];
        ShowLocks();
    }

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

    /// <summary>Announces the mode that was unlocked last, and no earlier one.</summary>
    private void CheckContentsOpen()
    {
        ShowLocks();
        Preferences seen = Stage.Preferences;
        if (Array.Find(contents, static content => Campaign.CurOpenStage >= content.Stages) is not { } latest)
        {
            Array.ForEach(contents, content => seen.Set(content.Key, 0));
        }
        else if (seen.GetInt(latest.Key) != 1)
        {
            seen.Set(latest.Key, 1);
            Tov_GameManager.Instance.StartRoutine(OpenContents(latest.Stages));
        }

        RequestTicketInfo();
    }

    private void CheckLevelUp()
    {
        Tov_GameManager manager = Tov_GameManager.Instance;
        if (Stage.Preferences.GetInt(PreferenceKey.LevelGained) != 1)
        {
            manager.CheckSection();
            return;
        }

        manager.GoogleAcivement(Player.level + 1);
        Stage.Preferences.Set(PreferenceKey.LevelGained, 0);
        manager.StartRoutine(LevelUpPoup());
    }

    private IEnumerator<Wait> LevelUpPoup()
    {
        yield return Wait.Seconds(PopupDelay);
        yield return Wait.Until(MayAnnounce);
        if (Tov_MainUI.InstanceOrNone == null)
        {
            Stage.Current.Preferences.Set(PreferenceKey.LevelGained, 1);
        }
        else
        {
            levelupPopup = Popups.Open<Tov_Popup_UserLevelup>();
        }
    }

    /// <param name="Stages">Stages to clear.</param>
    /// <param name="Lock">Covers the mode while it is locked.</param>
    private sealed record Content(int Stages, Node Lock)
    {
        public string Key => UnlockStage.AnnouncedKey(Stages);
    }
}
