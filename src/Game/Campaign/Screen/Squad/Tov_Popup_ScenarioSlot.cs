using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Opens over the map when a stage is touched: who waits there, what it brings, and the squad that goes. The squad in view is the one that is saved
/// and that fights.
/// </summary>
public sealed partial class Tov_Popup_ScenarioSlot : Tov_Popup
{
    public Text stageNum;

    /// <summary>The stage's stars.</summary>
    public Node[] star = [];

    /// <summary>One of them shows: the stage was cleared, or never.</summary>
    public Node? itemOpen, itemClose;

    public StageNews? news;
    public Purse ticket;

    /// <summary>Over the whole campaign, from 0. The opener sets it.</summary>
    [State]
    public int stage;

    /// <summary>Saves one of the squads.</summary>
    [State]
    public Action<int>? actionSave;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void SetPopup()
    {
        OpenEditor();
        ShowStage();
    }

    public override void Back() => SaveSquads();

    public void OnShopTicket()
    {
        actionCancel?.Invoke();
        Tov_MainUI.Instance.ShopMenu((int)Tov_ShopType.ItemShop);
    }

    /// <summary>The popup stays open until the scene changes under it.</summary>
    protected override void PressOk() => actionOk?.Invoke();

    /// <summary>The opener saves the squads before it closes the popup.</summary>
    protected override void PressCancel() => actionCancel?.Invoke();

    private void ShowStage()
    {
        Tov_ScenarioManager campaign = Player.scenarioManager;
        Tov_ScenarioStageInfo info = campaign.scenarioInfos.stageInfos[stage];
        stageNum.Value = Tov_Language.STR("value_stage", (info.stageNumber + 1).ToString(CultureInfo.InvariantCulture));
        foreach ((int i, Node mark) in star.Index())
        {
            mark.SetActive(i < info.clearStar);
        }

        itemClose?.SetActive(info.clearStar == 0);
        itemOpen?.SetActive(info.clearStar > 0);
        ScenarioData.Param? row = Tov_Data.Instance.GetScenarioData(info.stageNumber / campaign.StageCountInChapter, info.stageNumber);
        ShowPrice(row?.ticket ?? 0);
        news?.Show(info.stageNumber + 1, row);
    }

    /// <summary>A price that is too high is red. The press still goes to the start, which tells the player what is missing.</summary>
    private void ShowPrice(int tickets)
    {
        PriceButton start = btnOk!.Get<PriceButton>()!;
        start.Show(Tov_Property.Ticket, tickets);
        start.WhenShort = PressOk;
    }
}
