using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

/// <summary>The options: sound, reminders, language, account and help. They are filled anew whenever they show.</summary>
public sealed partial class Tov_SetupUI : Tov_SidePanel
{
    /// <summary>The places of the two languages in the list.</summary>
    private const int EnglishEntry = 0, KoreanEntry = 1;

    /// <summary>The seconds before the program ends, in which the player can read why.</summary>
    private const float QuitDelay = 3;

    public Slider scrollbarBGM, scrollbarFX;
    public Button btnVibrate, btnPush, btnNightPush, btnBackground;
    public DropDown selectLanguage;

    /// <summary>The installed version, and the one that the server has.</summary>
    public Text curVersion, newVersion;

    /// <summary>The button that leads to the store, for a player whose version is old.</summary>
    public Node newVersionButton;

    /// <summary>The button that opens the forum. It is hidden while there is none.</summary>
    public Node forumButton;

    /// <summary>The names of a switch's two looks in package "interface".</summary>
    public string spButtonOn = "setup01";

    public string spButtonOff = "setup02";

    private SoundControls? soundControls;

    /// <summary>The message that was shown last.</summary>
    private Tov_Popup_Message? messagePopup;

    private static Tov_GameManager Manager => Tov_GameManager.Instance;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private SoundControls Sound => soundControls ??= new SoundControls(scrollbarBGM, scrollbarFX, btnVibrate, spButtonOn, spButtonOff);

    /// <summary>The place in the list of the language that was chosen last.</summary>
    private int StoredEntry
    {
        get
        {
            bool isKorean = Stage.Preferences.GetInt(PreferenceKey.Language) == Tov_UserInfo.Korean;
            return isKorean ? KoreanEntry : EnglishEntry;
        }
    }

    /// <summary>Shows every option as it is stored.</summary>
    public void SetupUI()
    {
        Sound.Show();
        Sound.ButtonOnOff(btnPush, IsAllowed(PreferenceKey.Push));
        Sound.ButtonOnOff(btnNightPush, IsAllowed(PreferenceKey.NightPush));
        Sound.ButtonOnOff(btnBackground, IsAllowed(PreferenceKey.BackgroundSound));
        selectLanguage.Value = StoredEntry;
        ShowAccount();
        int latest = Manager.serverVersionCode;
        curVersion.Value = Tov_Language.STR("value_menu_setup_version", Manager.strVersion);

        // The number of the present client is too short for VersionName, so its name is written out.
        string latestName = latest == Manager.versionCode ? Manager.strVersion : VersionName(latest);
        newVersion.Value = Tov_Language.STR("value_menu_setup_version_server", latestName);
        newVersionButton.SetActive(Manager.versionCode < latest);
        forumButton.SetActive(Manager.cafeURL.Length > 0);
    }

    public void CloseUI() => Node.SetActive(false);

    public void OnMusicVolumChange() => Sound.TakeMusic();

    public void OnEffectVolumChange() => Sound.TakeEffects();

    public void OnVibrate() => Sound.SwitchVibration();

    /// <summary>Switches the reminders. The choice for the night stays, and counts again when they are switched on.</summary>
    public void OnPush()
    {
        bool allow = Switch(PreferenceKey.Push, btnPush);

        // The publisher asks separately about its own messages, about reminders of this device, and about advertisements by day and by night.
        Manager.ZPSDK.SetPushAllow(allow);
        ZPPlugController.Instance.SetLocalPushAllow(allow);
        ZPPlugController.Instance.SetAdvertisePolicy(allow, IsAllowed(PreferenceKey.NightPush));
    }

    public void OnNightPush()
    {
        bool on = Switch(PreferenceKey.NightPush, btnNightPush);
        ZPPlugController.Instance.SetAdvertisePolicy(IsAllowed(PreferenceKey.Push), on);
        if (on && !IsAllowed(PreferenceKey.Push))
        {
            Popups.Toast(Tov_Language.STR("value_night_needs_push"));
        }
    }

    public void OnBackgroundSound() => Switch(PreferenceKey.BackgroundSound, btnBackground);

    /// <summary>
    /// Changes the language. The choice is stored at once, but the texts change only at the title. OK leads there; after the back key the game goes on
    /// with the old texts.
    /// </summary>
    public void OnSelectLanguge()
    {
        if (selectLanguage.Value == StoredEntry)
        {
            return;
        }

        int chosen = selectLanguage.Value == KoreanEntry ? Tov_UserInfo.Korean : Tov_UserInfo.English;
        Stage.Preferences.Set(PreferenceKey.Language, chosen);
        Player.language = chosen;
        if (Player.LanguageName == Tov_Language.Instance?.languageName)
        {
            // The player has taken a choice back before it had any effect.
            return;
        }

        messagePopup = Popups.Message(Tov_Language.STR(MessageKey.RestartForLanguage), GotoTitle_ChangeLanguage);
        messagePopup?.closed = () =>
        {
            bool staysInGame = Stage.Input.Back;
            if (staysInGame)
            {
                Popups.Toast(Tov_Language.STR("value_language_later"));
            }
        };
    }

    public void GotoTitle_ChangeLanguage() => Manager.SetTitleScene();

    /// <summary>Ends the program. If the device refuses that, the game goes back to the title.</summary>
    public void ApplicationQuit() => Manager.StartRoutine(Quit());

    protected override void OnEnabled() => SetupUI();

    private IEnumerator<Wait> Quit()
    {
        // The busy sign keeps touches off. After the account was deleted, the farewell keeps them off, and the sign would only cover it.
        if (Player.userKey > 0)
        {
            Tov_MainUI.Instance.ShowIndicator();
        }

        yield return Wait.Seconds(QuitDelay);
        Stage.Preferences.Save();
        Stage.Device.Quit();
        yield return Wait.Frame;
        Manager.SetToTitle();
    }

    private bool IsAllowed(string key) => Stage.Preferences.GetInt(key) > 0;

    /// <summary>Writes a client's number as its name: thousands, hundreds and the last two digits, such as "1.2.03" for 1203.</summary>
    private static string VersionName(int code) => $"{code / 1000}.{code % 1000 / 100}.{code % 100:00}";

    /// <summary>Turns a switch, and returns whether it is now on.</summary>
    private bool Switch(string key, Button button)
    {
        bool on = !IsAllowed(key);
        Stage.Preferences.Set(key, on ? 1 : 0);
        Sound.ButtonOnOff(button, on);
        return on;
    }
}
