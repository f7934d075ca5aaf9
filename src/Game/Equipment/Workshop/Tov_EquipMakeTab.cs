using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The page on which materials and gold become a new piece. The material decides its rank, and chance all the rest.</summary>
public sealed class Tov_EquipMakeTab : Tov_TabPanelUI
{
    /// <summary>A row for each rank that can be crafted, from the lowest up.</summary>
    public Tov_MaterialInfoPanel[] matInfoPanel = [];

    /// <summary>The material on the anvil.</summary>
    public Tov_MaterialIcon selectMaterial;

    public Forge forge;
    public CostTag cost;

    /// <summary>The smith's speech bubble, which shows while there is enough of the chosen material.</summary>
    public Node bubbleText;

    public ButtonLook makeButton;

    /// <summary>The chosen rank, or -1.</summary>
    [State]
    public int selectedIndex = -1;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private Tov_MaterialInfoPanel? Chosen => matInfoPanel.ElementAtOrDefault(selectedIndex);

    public override void InitPanel()
    {
        foreach ((int grade, Tov_MaterialInfoPanel panel) in matInfoPanel.Index())
        {
            panel.SetPanel(grade);
        }
    }

    public override void Open()
    {
        selectedIndex = -1;
        ShowChoice();
    }

    public override void Close() => Chosen?.Select(false);

    public void OnSelectMaterial(int grade)
    {
        if (!forge.IsBusy)
        {
            selectedIndex = grade;
            ShowChoice();
        }
    }

    /// <summary>Crafts a piece, or says what is missing.</summary>
    public void OnEquipMake()
    {
        if (forge.IsBusy)
        {
            return;
        }

        if (Chosen is not { } material)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.ChooseMaterials));
        }
        else if (!cost.CanAfford)
        {
            Popups.Refuse(Tov_Language.STR("NET_NOT_ENOUGH_GOLD"));
        }
        else if (!DrawnGoods.CheckRoom(pieces: 1))
        {
            Tov_SoundManager.Play(SoundId.Refuse);
        }
        else if (!material.IsEnough)
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.NotEnoughMaterials));
        }
        else if (material.updata.makeCost > Player.Amount(Tov_Property.GoldCoin) / 2)
        {
            // The piece costs more than half of the player's gold, so the player is asked first.
            string price = Format.Number(material.updata.makeCost);
            Popups.ConfirmPrice(Tov_Language.STR_C("value_menu_equip_make_question", Ink.Name, price), "Text_equip_craft", () => Make(material));
        }
        else
        {
            Make(material);
        }
    }

    public void ButtonState(bool enable) => makeButton.Show(enable);

    /// <summary>Shows what is left of the materials, once the player has seen the new piece.</summary>
    public void MakeEnd()
    {
        ShowChoice();
        (menuUI as Tov_EquipmentUI)?.RefreshCounts();
    }

    private static void TakeAnswer(Tov_NetEquipMake.ResultInfo answer)
    {
        Array.ForEach(answer.equip_list, static row => Player.equipInven.SetItem(Tov_InvenEquipData.From(row)));
        Player.SetAmount(Tov_Property.GoldCoin, answer.now_money);
        if (answer.user_item is { } material)
        {
            Player.SetAmount((Tov_Property)material.item_key, material.item_count);
        }

        Player.missionManager.Count(MissionEvent.EquipmentMade);
        Player.missionManager.Count(MissionEvent.EquipmentGot);
    }

    private void Make(Tov_MaterialInfoPanel material) => forge.Work(() => RequestMake(material.itemId));

    /// <summary>Shows the chosen material on the anvil, and what a piece of it costs.</summary>
    private void ShowChoice()
    {
        Array.ForEach(matInfoPanel, static panel => panel.ResetInfo());
        Chosen?.Select(true);
        Chosen?.Fill(selectMaterial);
        selectMaterial.Node.SetActive(Chosen != null);
        bubbleText.SetActive(Chosen is { IsEnough: true });
        cost.Node.SetActive(Chosen != null);
        cost.Show(Tov_Property.GoldCoin, Chosen?.updata.makeCost ?? 0);
        ButtonState(Chosen is { IsEnough: true } && cost.CanAfford);
    }

    private Wait RequestMake(int material) =>
        this.Ask(new Tov_NetEquipMake { data = new() { cnt = 1, item_type = material } }, apply: TakeAnswer, show: ResultMake);

    private void ResultMake(Tov_NetEquipMake.ResultInfo answer)
    {
        Tov_InvenEquipData made = Player.equipInven.GetItem(answer.equip_list[^1].idx)!;
        Popups.Open<Tov_Popup_EquipMakeSuccess>(popup =>
        {
            popup.equipData = made;
            popup.closed = MakeEnd;
        });
    }
}
