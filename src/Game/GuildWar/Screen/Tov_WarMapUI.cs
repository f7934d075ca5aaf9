using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen over the war's sea: both guilds' scores, time, fuel, cards, the log and the minimap.</summary>
public sealed partial class Tov_WarMapUI : Component
{
    private const string TimeColour = Ink.OnDark, LogColour = Ink.OnDark, FriendColour = "#A9E59B", FoeColour = "#FFB3A6";

    /// <summary>Seconds until the start is announced, seconds in which clouds cover the sea, and seconds in which they part again.</summary>
    private const float StartDelay = 1, CloudsClose = 1, CloudsPart = 1.5f;

    /// <summary>
    /// The seconds after a popup in which the back key doesn't lead to the hub yet. Some popups close by themselves, just when the player wants to do so.
    /// </summary>
    private const float LateKey = 1;

    /// <summary>The guild on the left and the one on the right. The left one is the player's, or the enemy's in the enemy's view.</summary>
    public Tov_WarGuildInfoUI myGuildInfo, enemyGuildInfo;

    /// <summary>Two panels of the own view, and one of the enemy's view.</summary>
    public Node downPanel, rightPanel, enemyFieldInfo;

    public Text enemyCount, cardCount, fuelCount;
    public Countdown endTime, fuelTime;
    public Node fuelMax;
    public Text[] logMessage = [];
    public Tov_WarUIMiniMap miniMap;
    public Picture btnMinimap;

    /// <summary>The clouds that cover the sea while the view changes.</summary>
    public Node cloude;

    [State]
    public Tov_WarMap map;

    /// <summary>The game time at which a popup last lay over the map.</summary>
    private float coveredAt = float.NegativeInfinity;

    /// <summary>
    /// Whether this screen has announced the start of the war. The server's answer, <see cref="Tov_GuildWarManager.startPoppup"/>, says so only later.
    /// </summary>
    [State]
    public bool startPopup;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_GuildWarManager War => Player.guildWarManager;

    private static Tov_GuildWarUser Me => War.myInfo!;

    /// <summary>Whether the player's ship glides to a new cell. Exactly then it has no label.</summary>
    private bool IsGliding => !showsMyLabel;

    /// <summary>Brings the sea below this screen and shows the war as it stands.</summary>
    public void Init()
    {
        map = Tov_AssetLoader.Instance.InstantiateFromFile("warmap", "WarMap")!.Get<Tov_WarMap>()!;
        map.Init(this);
        OpenChat();
        SetGuildInfo();
    }

    /// <summary>Shows all that is new in the war, and opens the popups that announce its start or celebrate a victory.</summary>
    public void SetGuildInfo()
    {
        ShowWar();
        ShowLog();
        Announce();
    }

    private void ShowWar()
    {
        // In the enemy's view the map calls SetGuildInfo_EnemyView for these two.
        if (!map.viewEnemyField)
        {
            myGuildInfo.SetInfo(War.ourGuild, isEnemy: false);
            enemyGuildInfo.SetInfo(War.enemyGuild, isEnemy: true);
        }

        enemyCount.Value = Tov_Language.STR("value_Guild_war_enemies", Format.Number(War.enemyGuild.members.Length));
        cardCount.Value = Tov_Language.STR("value_Guild_war_cards", Format.Number(War.myEvent.Count));
        endTime.Run(War.seasonEndTime, static left => Tov_Language.STR_C("value_Guild_war_endTime", TimeColour, left));
        ShowFuel();
        SetRepairAlarm();
    }

    private void ShowLog()
    {
        foreach ((Text line, Tov_GuildWarLog entry) in logMessage.Zip(War.logList))
        {
            // An entry of an unknown kind leaves its line as it was. The game's own server sends none.
            if (WarTexts.Line(entry, FriendColour, FoeColour) is { } words)
            {
                line.Value = $"<color={LogColour}>{Tov_Language.STR("value_Guild_war_log_place")}</color> {words}";
            }
        }
    }

    /// <summary>Announces the start of the war once, and celebrates a victory when the player comes back from the battle.</summary>
    private void Announce()
    {
        bool isStartAnnounced = startPopup || War.startPoppup;
        if (!isStartAnnounced)
        {
            StartRoutine(OpenStartPopup());
        }

        // The result of a battle leaves this note after a victory. If this war has only just begun, the victory belongs to the one before.
        bool hasWon = Stage.Preferences.GetInt(PreferenceKey.WarBattleWon) == 1;
        Stage.Preferences.Set(PreferenceKey.WarBattleWon, 0);
        if (hasWon && isStartAnnounced)
        {
            Popups.Open<Tov_Popup_GuildWarBattleWin>();
        }
    }

    /// <summary>Shows both guilds as the enemy sees them.</summary>
    public void SetGuildInfo_EnemyView()
    {
        myGuildInfo.SetInfo(map.enemyField.ourGuild, isEnemy: true);
        enemyGuildInfo.SetInfo(map.enemyField.enemyGuild, isEnemy: false);
    }

    public IEnumerator<Wait> OpenStartPopup()
    {
        startPopup = true;
        yield return Wait.Seconds(StartDelay);

        // The popup comes up by itself, so no press counts for a moment.
        Stage.Input.TakeBySurprise();
        Popups.Open<Tov_Popup_GuildWarMatch>(popup => popup.closed = CloseStartPopup);
    }

    /// <summary>Runs when the player has closed the announcement of the start.</summary>
    public void CloseStartPopup()
    {
        map.StartGuideArrow();
        WarRequests.Confirm(WarNotice.Start);
    }

    public void OnMinimapView() => Toggle(miniMap.Node, btnMinimap);

    public void OnMyPosition() => map.ResetCamera();

    public void OnEnemyPosition() => map.ShowNextEnemy();

    /// <summary>Tells what a victory brings.</summary>
    public void OnRules() => Popups.Open<Tov_Popup_GuildWarRules>();

    public void OnCardListView()
    {
        if (War.myEvent.Count == 0)
        {
            Popups.Toast(Tov_Language.STR("value_Guild_war_event_empty"));
        }
        else
        {
            // The class lacks the last letter of its template's name.
            Popups.Open<Tov_Popup_GuildWarCardLis>(Tov_PopupType.Popup_GuildWarCardList);
        }
    }

    /// <summary>Opens the war's log.</summary>
    public void OnEventView() => Popups.Open<Tov_Popup_GuildWarEventInfo>();

    /// <param name="enemy">Whether to change to the enemy's view.</param>
    public void OnFieldChange(bool enemy)
    {
        if (enemy != map.viewEnemyField && !cloude.IsActive && !IsGliding)
        {
            StartRoutine(ShowCloude(enemy));
        }
    }

    /// <summary>Changes the view behind clouds.</summary>
    public IEnumerator<Wait> ShowCloude(bool enemy)
    {
        cloude.SetActive(true);
        Tov_SoundManager.Play(SoundId.Curtain);
        yield return Wait.Seconds(CloudsClose);
        ChangeField(enemy);
        yield return Wait.Seconds(CloudsPart);
        cloude.SetActive(false);
    }

    /// <summary>Changes between the player's view and the enemy's at once. The enemy's has fewer panels.</summary>
    public void ChangeField(bool enemy)
    {
        downPanel.SetActive(!enemy);
        rightPanel.SetActive(!enemy);
        enemyFieldInfo.SetActive(enemy);
        map.ChangeField(enemy);
        SetGuildInfo();
    }

    /// <summary>Leads to the hub, but not before the player's ship has arrived, because only then is the player told what it has found.</summary>
    public void OnBackButton()
    {
        if (!IsGliding)
        {
            Tov_SceneGuildWarMap.LeaveToHub();
        }
    }

    /// <summary>Follows the back key, which closes what lies on top.</summary>
    protected override void OnUpdate()
    {
        if (Tov_MessageManager.Instance.IsPopupOpen)
        {
            coveredAt = Stage.Clock.Time;
        }

        // Once another scene is on its way, such as a battle, the map can't be left for the hub any more.
        bool isLeaving = Tov_SceneGuildWarMap.Current == null;
        if (!Stage.Input.Back || BusySign.IsShown || isLeaving)
        {
            return;
        }

        bool wasForPopup = Tov_MessageManager.Instance.BackKey();
        if (wasForPopup)
        {
            return;
        }

        if (chat.Panel.IsOpen)
        {
            chat.Panel.Close();
        }
        else if (cloude.IsActive)
        {
            // The view that the player has chosen isn't there yet, so there is nothing to go back from.
        }
        else if (map.HasOrders)
        {
            OnBtnActionCancel();
        }
        else if (map.viewEnemyField)
        {
            OnFieldChange(enemy: false);
        }
        else if (Stage.Clock.Time - coveredAt > LateKey)
        {
            OnBackButton();
        }
    }

    /// <summary>Shows or hides a panel, and turns the arrow on its button.</summary>
    private static void Toggle(Node panel, Picture button)
    {
        panel.SetActive(!panel.ActiveSelf);
        button.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", panel.ActiveSelf ? "WarUI004" : "WarUI005");
    }

    private void ShowFuel()
    {
        fuelCount.Value = Format.Fraction(War.fuelCount, War.maxFuelCount);
        fuelMax.SetActive(IsFuelFull());
        fuelTime.Node.SetActive(!IsFuelFull());
        if (War.fuelChargeTime > Stage.Clock.Now)
        {
            fuelTime.Run(War.fuelChargeTime, static left => Tov_Language.STR("value_Guild_war_next_fuel", left));
        }
        else
        {
            // The tank is full, or was until this move. Then the map's next news tells when fuel comes.
            fuelTime.Stop();
        }
    }
}
