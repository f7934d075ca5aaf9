using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The raid's scores, tickets and squad, and the way into its battle.</summary>
public sealed class Tov_GuildRaidPage : Tov_GuildPage
{
    /// <summary>The least power with which a squad may start.</summary>
    public const int EnterPowerScore = 5000;

    /// <summary>The hero id of the raid's first boss, who is shown on the page.</summary>
    private const int FirstBoss = Tov_RegenEvent.FirstBoss;

    public HeroFigure boss;

    /// <summary>Says which heroes do more damage to the giants.</summary>
    public Text weakness;

    public Tov_HeroIcon_F[] heroIcon = [];
    public SquadStrength strength;
    public Text guildScore, myScore, ticket;
    public Countdown ticketTime, seasonTime;
    public Tov_RaidFormation formation;

    /// <summary>The sign that takes the place of the start button while the squad is too weak.</summary>
    public Node battleLimit;

    public Node startButton;

    private static Tov_RaidManager Raid => Player.raidManager;

    public override void Open()
    {
        base.Open();
        ShowWeakness();
        formation.Node.SetActive(false);
        boss.Show(FirstBoss);
        if (PlayerSquad.Raid.FillFromCampaign())
        {
            RequestSlotSetting();
        }

        SetSlot();
        RequestRaidInfo();
    }

    public override void Close()
    {
        ClosSlotSetting();
        base.Close();
    }

    /// <summary>Closes the panel in which the squad is edited. If it isn't open, the menu itself goes back.</summary>
    public override bool Back()
    {
        bool isEditing = formation.Node.ActiveSelf;
        ClosSlotSetting();
        return isEditing;
    }

    public void OnSlotSetting() => formation.SetPage();

    /// <summary>Closes the panel in which the squad is edited, if it is open, and saves the squad.</summary>
    public void ClosSlotSetting()
    {
        if (formation.Node.ActiveSelf)
        {
            formation.ResetPage();
            SetSlot();
            RequestSlotSetting();
        }
    }

    public void OnRaidRank() => Tov_Popup_GuildRaidRanking.LookUp(this);

    public void OnGuildRank() => guildUI.ChangePage(PageType.Ranking, back: false);

    public void OnGameStart()
    {
        if (Player.IsEmptyRaidHero())
        {
            Popups.Toast(Tov_Language.STR("value_menu_slot_empty"));
        }
        else if (!PlayerSquad.Raid.IsFull)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.FillAllSlots));
        }
        else if (Raid.battleCount <= 0)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.NoRaidTickets));
        }
        else
        {
            Tov_MainUI.Instance.RaidStart();
        }
    }

    /// <summary>Names the element that beats the giants. The second one, who takes turns with the first, has the same.</summary>
    private void ShowWeakness()
    {
        var element = (Tov_Nation)Tov_Data.Instance.GetHeroParam(FirstBoss)!.nation;
        weakness.Value = Tov_Language.STR("value_raid_weakness", SquadElements.Name(element), SquadElements.Name(Tov_Soldier_Hero.Against(element)));
    }

    /// <summary>Shows the squad, and the start button if it is strong enough.</summary>
    private void SetSlot()
    {
        HeroIcons.Show(heroIcon, PlayerSquad.Raid.Heroes);
        strength.Show(PlayerSquad.Raid);
        battleLimit.SetActive(strength.curBattlePoint < EnterPowerScore);
        startButton.SetActive(strength.curBattlePoint >= EnterPowerScore);
    }

    /// <summary>Saves the squad on the server.</summary>
    private void RequestSlotSetting() => this.Ask(PlayerSquad.Raid.SaveRequest(), busy: false);

    /// <summary>Asks how the raid stands, but not once one is starting, since the server would take that raid as abandoned.</summary>
    private void RequestRaidInfo()
    {
        if (Tov_MainUI.InstanceOrNone is not { gameStart: true })
        {
            this.Ask(
                new Tov_NetGuildRaidInfo(),
                apply: Raid.SetInfo,
                show: _ => SetRaidInfo(),
                known: new() { [Tov_NetErrorCode.OUT_OF_GUILD] = Tov_GuildUI.ShowRemoved });
        }
    }

    private void SetRaidInfo()
    {
        guildScore.Value = GuildLook.Score(Raid.rankScore);
        myScore.Value = $"+{GuildLook.Score(Raid.myRankScore)}";
        ticket.Value = Format.Number(Raid.battleCount);
        ShowSeasonTime(seasonTime, Raid.endTime, "value_menu_pvp_season");

        // A player with more than one ticket doesn't need to know yet when the next one comes.
        if (Raid.battleCount <= 1)
        {
            ticketTime.Run(Raid.ticketTime, static left => Tov_Language.STR("value_raid_ticket_time", left), onEnd: RequestRaidInfo);
        }
        else
        {
            ticketTime.Stop();
        }
    }
}

/// <summary>The panel in which the raid's squad is edited.</summary>
public sealed class Tov_RaidFormation : Component
{
    public SquadEditor editor;

    /// <summary>Opens the panel.</summary>
    public void SetPage()
    {
        Node.SetActive(true);
        editor.Open(PlayerSquad.Raid);
    }

    /// <summary>Closes the panel.</summary>
    public void ResetPage() => Node.SetActive(false);
}
