using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The menu before a war: who has set a squad, and an island that comes nearer until the phase ends.</summary>
public sealed class Tov_GuildWarMatch : Tov_MenuUI
{
    /// <summary>The seconds until the popup that tells of the war.</summary>
    private const float PopupDelay = 1;

    /// <summary>How much the island grows until the phase ends. A growth of 1 would double its size.</summary>
    private const float IslandGrowth = 1.73f;

    public CellList members;
    public Tov_WarMatchGuildInfoUI ourGuild;

    /// <summary>The island, and the place that it has reached at the end of the phase.</summary>
    public Node islandObject, targetTransform;

    /// <summary>The panel that shows while squads may be set, and the one that shows afterwards.</summary>
    public Node slotSettingPanel, warReadyPanel;

    public Text warReadyText;
    public Countdown remainTime;

    /// <summary>Shows while the player has no squad for the war.</summary>
    public Node redMark;

    private Vector2 islandStart;

    private static Tov_GuildWarManager War => Tov_UserInfo.Instance.guildWarManager;

    public override void Init()
    {
        base.Init();
        islandStart = islandObject.Place!.Position;
    }

    public override void SetMenu(int deep)
    {
        // The count of the last visit may have run out meanwhile. It would lead back as soon as the menu shows.
        remainTime.Stop();
        base.SetMenu(deep);
        bool isSetting = War.warState == Tov_GuildWarManager.WarState.setting;
        slotSettingPanel.SetActive(isSetting);
        warReadyPanel.SetActive(!isSetting);
        warReadyText.Value = Tov_Language.STR(isSetting ? "value_Guild_war_status_ready" : "value_Guild_war_status_start");
        ourGuild.SetGuildInfo(War.ourGuild);
        members.Show(War.ourGuild.members, static (Tov_WarMemberReady row, Tov_GuildWarUser member) => row.SetMemeberState(member), OnSelectMember);
        ShowRedMark();
        ShowIsland();

        // The popup tells of the war, so it also comes when squads can no longer be set. It comes at each visit until the server knows that it was seen.
        if (!War.readyPopup)
        {
            After(PopupDelay, TellOfWar);
        }

        // At the end of the phase the player goes back to the hub, which shows what comes next.
        remainTime.Run(War.endTime, static left => Tov_Language.STR("value_Guild_war_remainTime", left), onEnd: () =>
        {
            if (isSetting)
            {
                Popups.Toast(Tov_Language.STR("value_Guild_war_set"));
            }

            BackButton();
        });
    }

    public override void HideMenu()
    {
        // If the phase ends while nobody looks, that mustn't lead the player back from the next visit.
        remainTime.Stop();
        base.HideMenu();
    }

    private void TellOfWar()
    {
        // The popup comes up by itself, so no press counts for a moment.
        Stage.Input.TakeBySurprise();
        Popups.Open<Tov_Popup_GuildWarReady>(popup => popup.closed = CloseMatchPopup);
    }

    /// <summary>Runs when the player has closed the popup about the war.</summary>
    public void CloseMatchPopup() => WarRequests.Confirm(WarNotice.Ready);

    public void OnSelectMember(Tov_GuildWarUser member) => this.Inspect(member);

    /// <summary>Tells what a victory brings.</summary>
    public void OnRules() => Popups.Open<Tov_Popup_GuildWarRules>();

    public void OnWarSlotSet() => Popups.Open<Tov_Popup_GuildWarFomation>(popup =>
    {
        int[] before = PlayerSquad.War.Keys;
        popup.actionOk = SlotOk;
        popup.actionCancel = () =>
        {
            // A changed squad is never dropped, so closing the window saves it too. The editor may have saved it before, but only this shows it here.
            if (!before.SequenceEqual(PlayerSquad.War.Keys))
            {
                SlotOk();
            }
        };
    });

    /// <summary>Saves the squad. With five heroes it makes the player ready for the war.</summary>
    public void SlotOk()
    {
        bool isFull = PlayerSquad.War.IsFull;
        this.Ask(PlayerSquad.War.SaveRequest(), apply: _ => War.myInfo?.isReady = isFull, show: _ => ShowSquad());
    }

    /// <summary>Shows what the player's squad has changed.</summary>
    private void ShowSquad()
    {
        members.Refresh();
        members.ScrollTo(War.myInfo?.index ?? 0);
        ShowRedMark();
        if (War.myInfo is { isReady: true })
        {
            Flourish.Burst(slotSettingPanel, SoundId.Stamp);
        }

        // The squad has changed the guild's power.
        this.Ask(
            new Tov_NetGuildWarMatchInfo(),
            apply: static answer => War.ourGuild.battlePoint = answer.match?.my_bp ?? 0,
            show: _ => ourGuild.SetGuildInfo(War.ourGuild),
            quiet: true);
    }

    private void ShowRedMark() => redMark.SetActive(PlayerSquad.War.Keys.All(static key => key == 0));

    /// <summary>Brings the island nearer and makes it larger as the phase goes on.</summary>
    private void ShowIsland()
    {
        TimeSpan phase = War.endTime - War.startTime;
        TimeSpan sinceStart = Stage.Clock.Now - War.startTime;
        float passed = phase > TimeSpan.Zero ? (float)Math.Clamp(sinceStart / phase, 0, 1) : 1;
        islandObject.Place!.Position = islandStart with { Y = float.Lerp(islandStart.Y, targetTransform.Place!.Position.Y, passed) };
        islandObject.LocalScale = new Vector2(1 + (IslandGrowth * passed));
    }
}
