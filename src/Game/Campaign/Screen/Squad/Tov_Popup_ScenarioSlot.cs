using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Opens over the map when a stage is touched. It tells who waits there and what a victory brings, and lets the player choose the squad. The squad in
/// view is the one that fights.
/// </summary>
public sealed partial class Tov_Popup_ScenarioSlot : Tov_Popup
{
    public Text stageNum;

    /// <summary>The stars that the player has won on the stage.</summary>
    public Node[] star = [];

    /// <summary>The looks of a stage that has been cleared, and of one that hasn't. Reserved: the template has neither, since the stars tell it.</summary>
    public Node? itemOpen, itemClose;

    public StageNews? news;

    /// <summary>
    /// Says that a defeat costs the tickets, too. Besides, it warns if the squad is far too weak, or tells that the player has left the switch on that repeats
    /// won stages.
    /// </summary>
    public Text ticketRule;

    /// <summary>The player's tickets. The purse follows their number by itself.</summary>
    public Purse ticket;

    /// <summary>The stage, counted from 0 over the whole campaign. The opener sets it.</summary>
    [State]
    public int stage;

    /// <summary>Saves one of the squads, which count from 0. The opener sets it.</summary>
    [State]
    public Action<int>? actionSave;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>The stage's row of the table.</summary>
    private ScenarioData.Param? Row => Tov_Data.Instance.GetScenarioData(stage / Tov_Data.StagesInChapter, stage);

    public override void SetPopup()
    {
        OpenEditor();
        ShowStage();
    }

    /// <summary>Saves the squads before the back key closes the popup, since the opener isn't called then.</summary>
    public override void Back() => SaveSquads();

    /// <summary>Leads to the shop, where there are tickets.</summary>
    public void OnShopTicket()
    {
        actionCancel?.Invoke();
        Tov_MainUI.Instance.ShopMenu((int)Tov_ShopType.ItemShop);
    }

    /// <summary>Starts the battle. The popup stays open until the scene changes under it.</summary>
    protected override void PressOk() => actionOk?.Invoke();

    /// <summary>Leaves the closing to the opener, who saves the squads first.</summary>
    protected override void PressCancel() => actionCancel?.Invoke();

    /// <summary>Shows the stage with its stars, its price and its enemies.</summary>
    private void ShowStage()
    {
        Tov_ScenarioStageInfo info = Player.scenarioManager.scenarioInfos.stageInfos[stage];
        stageNum.Value = Tov_Language.STR("value_stage", (info.stageNumber + 1).ToString(CultureInfo.InvariantCulture));
        foreach ((int i, Node mark) in star.Index())
        {
            mark.SetActive(i < info.clearStar);
        }

        itemClose?.SetActive(info.clearStar == 0);
        itemOpen?.SetActive(info.clearStar > 0);
        ShowPrice(Row?.ticket ?? 0);
        news?.Show(stage + 1, Row);
        ShowTicketRule();
    }

    /// <summary>Writes <see cref="ticketRule"/> for the squad as it is now.</summary>
    private void ShowTicketRule()
    {
        if (SquadRules.IsFarTooWeak(SquadRules.Power(editor.Squad.Heroes), Row?.power ?? 0))
        {
            ticketRule.Value = $"<color={Ink.Loss}>{Tov_Language.STR_UI("Text_stage_too_strong")}</color>";
            return;
        }

        bool repeats = Stage.Preferences.GetInt(PreferenceKey.AutoRepeat) > 0;
        ticketRule.Value = Tov_Language.STR_UI(repeats ? "Text_stage_tickets_repeat" : "Text_stage_tickets");
    }

    /// <summary>
    /// Shows the price, which is red if it is too high. A press on the button then still asks for the start, which tells the player what is missing.
    /// </summary>
    private void ShowPrice(int tickets)
    {
        PriceButton start = btnOk!.Get<PriceButton>()!;
        start.Show(Tov_Property.Ticket, tickets);
        start.WhenShort = PressOk;
    }
}
