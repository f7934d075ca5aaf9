using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// One chapter in the menu of expeditions. Despite its name it is a row and no popup. From here the player sends the chapter's expedition, calls it
/// back and collects its reward.
/// </summary>
public sealed class Tov_Popup_ExplorationItem : Component
{
    /// <summary>The panel that shows while the chapter's expedition is at home.</summary>
    public Tov_Expl_ReadyPanel readyPanel;

    /// <summary>The panel that shows while the expedition is out, or back with its reward.</summary>
    public Tov_Expl_IngPanel ingPanel;

    /// <summary>The chapter, counted from 1.</summary>
    [State]
    public int chapterNumber;

    /// <summary>The chapter's expeditions, from the shortest to the longest.</summary>
    [State]
    public ExploreData.Param[] dataParam = [];

    /// <summary>Runs when the expedition has left or has come home.</summary>
    [State]
    public Action? actionExplore;

    public Tov_ExploreInfo? exploreInfo => Player.exploreManager.GetInfo(chapterNumber);

    /// <summary>The table's row of the last expedition. It is null before the first one, and if the table no longer has its length.</summary>
    private ExploreData.Param? RowOfExpedition
    {
        get
        {
            // The kinds of expeditions count from 1. Without one the type is 0.
            int type = exploreInfo?.type ?? 0;
            return type > 0 ? dataParam.ElementAtOrDefault(type - 1) : null;
        }
    }

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void SetInfo(int chapter, ExploreData.Param[] rows)
    {
        chapterNumber = chapter;
        dataParam = rows;

        // Tours and tests find the rows by these names.
        Node.Name = $"chapter{chapter}";
        ShowPanel();
    }

    /// <param name="typeIndex">The place of the expedition's length in the chapter's list, counted from 0.</param>
    public void StartExplore(int typeIndex)
    {
        if (exploreInfo is { HasSetOut: true })
        {
            return;
        }

        if (Player.exploreManager.exploreCount >= Tov_ExploreManager.maxCount)
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.OnlyThreeExpeditions));
        }
        else if (exploreInfo is not { } info || info.Heroes.Contains(null))
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.ChooseThreeHeroes));
        }
        else
        {
            this.Ask(
                new Tov_NetExploreStart { data = new() { explore_key = info.idx, type = typeIndex + 1 } },
                apply: TakeStart,
                show: _ => ResultExplore());
        }
    }

    public void ResultExplore()
    {
        Tov_SoundManager.Play(SoundId.Slot);
        ShowPanel();
        actionExplore?.Invoke();
    }

    /// <summary>Collects the reward.</summary>
    public void CompleteExplore()
    {
        if (exploreInfo is { HasSetOut: true } info)
        {
            this.Ask(new Tov_NetExploreReward { data = new() { explore_key = info.idx } }, apply: TakeReward, show: _ => ResultCompleteExplore());
        }
    }

    /// <summary>Shows the reward, which the expedition's record names until the next start.</summary>
    public void ResultCompleteExplore()
    {
        actionExplore?.Invoke();
        Popups.Open<Tov_Popup_ExploreReward>(popup =>
        {
            popup.exploreInfo = exploreInfo!;
            popup.closed = CloseRewardPopup;
        });
    }

    /// <summary>Shows that the heroes are at home. Until the popup is closed, the chapter behind it still shows their expedition.</summary>
    public void CloseRewardPopup() => ShowPanel();

    /// <summary>Asks whether to call the heroes back, which costs the reward and the tickets.</summary>
    public void CancelExplore()
    {
        var reward = new LostThing(Tov_AssetLoader.Instance.GetSpriteFromFile("interface", "item/box-gift"));
        LostThing tickets = LostThing.Of(Tov_Property.Ticket, RowOfExpedition?.ticket ?? 0);
        var loss = new Loss(Tov_Language.STR(MessageKey.CallExpeditionBack), reward, tickets);
        Popups.Lose(title: "Text_explore_call_back", verb: "Text_explore_call_back", keep: "Text_explore_go_on", loss, ok: RequestCancelExplore);
    }

    public void RequestCancelExplore()
    {
        // The heroes may have come back while the player was asked, and calling them back now would lose their reward.
        if (exploreInfo is { HasSetOut: true } info && !info.IsBack(Stage.Clock.Now))
        {
            this.Ask(
                new Tov_NetExploreCancel { data = new() { explore_key = info.idx } },
                apply: static answer => Player.exploreManager.Return(answer.explore_info!),
                show: _ => ResultCancelExplore());
        }
    }

    public void ResultCancelExplore()
    {
        ShowPanel();
        actionExplore?.Invoke();
    }

    private static void TakeStart(Tov_NetExploreStart.ResultInfo answer)
    {
        Player.exploreManager.Depart(answer.explore_info!);
        Player.SetAmount(Tov_Property.Ticket, answer.now_ticket);
        Tov_MainUI.InstanceOrNone?.sceneMain?.PutOffTicketAlarm();
        Player.missionManager.Count(MissionEvent.ExpeditionSent);
    }

    /// <summary>Brings the heroes home. What they have found comes by letter, so nothing is credited here.</summary>
    private static void TakeReward(Tov_NetExploreReward.ResultInfo answer)
    {
        Player.exploreManager.Return(answer.explore_info!);
        Player.missionManager.Count(MissionEvent.ExpeditionHome);
    }

    private void ShowPanel()
    {
        Tov_ExploreInfo? away = exploreInfo is { HasSetOut: true } info ? info : null;
        readyPanel.Node.SetActive(away == null);
        ingPanel.Node.SetActive(away != null);
        if (away == null)
        {
            readyPanel.SetInfo(dataParam);
        }
        else
        {
            // An expedition of a length that the table no longer has can still be collected.
            ingPanel.SetInfo(away, RowOfExpedition ?? dataParam[0]);
        }
    }
}
