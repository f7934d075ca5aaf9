using Stagecraft;

namespace Hollin.TovRPG;

// Popups of the workshop that no screen opens.

/// <summary>Sells as much of one material as the player chooses. Its template is "Popup_MaterialSell".</summary>
public sealed class Tov_Popup_MaterialSell : Tov_Popup
{
    public Tov_MaterialIcon matIcon;
    public Text itemName, getGold;

    /// <summary>Chooses how many pieces to sell, from one to all.</summary>
    public Slider amount;

    /// <summary>The rank of equipment that the material makes, counted from 0.</summary>
    [State]
    public int grade;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private Tov_Property Material => Tov_Property.Equip_Material_0 + grade;

    /// <summary>The number of pieces that the slider has chosen. It is 0 for a player who has none.</summary>
    private int Count
    {
        get
        {
            int owned = Player.Amount(Material);
            int chosen = (int)MathF.Round(float.Lerp(1, owned, amount.Value));
            return Math.Min(owned, chosen);
        }
    }

    private int Price => Count * Tov_Data.Instance.GetTreasureUp(grade)!.materialSell;

    public override void SetPopup()
    {
        matIcon.SetIcon(grade, Count);
        itemName.Value = $"{ItemIcon.Name((int)Material)} {Format.Count(Count)}";
        getGold.Value = Tov_Language.STR_C("value_menu_equip_sell_question", Ink.Gain, Format.Number(Price));
    }

    /// <summary>Sells the material. The opener's action runs once that is done.</summary>
    protected override void PressOk()
    {
        if (Count == 0)
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.NotEnoughMaterials));
            return;
        }

        int gold = Price;
        this.Ask(
            new Tov_NetMaterialSell { data = new() { piece_key = (int)Material, piece_count = Count } },
            apply: static answer =>
            {
                Player.SetAmount((Tov_Property)answer.piece_key, answer.piece_count);
                Player.SetAmount(Tov_Property.GoldCoin, answer.money_count);
            },
            show: _ =>
            {
                base.PressOk();
                Popups.Open<Tov_Popup_MaterialSellResult>(result => result.gold = gold);
            });
    }
}

/// <summary>Shows the gold that a sale of materials has brought.</summary>
public sealed class Tov_Popup_MaterialSellResult : Tov_Popup
{
    public Text getGold;

    [State]
    public int gold;

    public override void SetPopup() => getGold.Value = $"{ItemIcon.Name((int)Tov_Property.GoldCoin)} {Format.Gain(gold)}";
}

/// <summary>Tells that the smith has gained a level.</summary>
public sealed class Tov_Popup_BlacksmithLevelupReward : Tov_Popup;
