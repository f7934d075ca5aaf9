using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What gems buy on the war's map, by the sheets of the price table.</summary>
public enum WarShortcut
{
    Move,
    Repair,
    Fuel,
}

/// <summary>Asks whether the player pays for a shortcut.</summary>
public sealed class Tov_Popup_GuildWarReduceTime : Tov_Popup
{
    public Picture image;

    /// <summary>By <see cref="WarShortcut"/>.</summary>
    public Sprite[] images = [];

    public PriceButton countNum;
    public Text infoText;

    [State]
    public WarShortcut type;

    /// <summary>How often it was bought in this war; the price rises with it.</summary>
    [State]
    public int count;

    public override void SetPopup()
    {
        image.Sprite = images[(int)type];
        infoText.Value = Tov_Language.STR(type == WarShortcut.Fuel ? "value_Guild_war_recharge_fuel" : "value_Guild_war_reduce_time");
        countNum.Show(Tov_Property.Gem, Tov_Data.Instance.GetWarReduceItemData((int)type, count)!.value);
    }
}
