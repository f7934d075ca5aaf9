using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What gems buy on the war's map, by the sheets of the price table.</summary>
public enum WarShortcut
{
    /// <summary>The ship needs no more rest after its move.</summary>
    Move,

    /// <summary>The sunk ship is repaired at once.</summary>
    Repair,

    /// <summary>The ship's tank is filled up.</summary>
    Fuel,
}

/// <summary>Asks whether the player pays for a shortcut.</summary>
public sealed class Tov_Popup_GuildWarReduceTime : Tov_Popup
{
    public Picture image;

    /// <summary>The pictures, by <see cref="WarShortcut"/>.</summary>
    public Sprite[] images = [];

    /// <summary>The button that buys the shortcut, with its price.</summary>
    public PriceButton countNum;

    public Text title, infoText;

    /// <summary>The gems that the player has.</summary>
    public Text gems;

    [State]
    public WarShortcut type;

    /// <summary>The number of times that the shortcut was bought in this war. The price rises with it.</summary>
    [State]
    public int count;

    /// <summary>Whether there is nothing left to buy, because the ship has got ready or the tank has filled up while the popup was open.</summary>
    [State]
    public Func<bool>? isOver;

    public override void SetPopup()
    {
        image.Sprite = images[(int)type];
        title.Value = type switch
        {
            WarShortcut.Move => Tov_Language.STR_UI("Text_war_hurry"),
            WarShortcut.Repair => Tov_Language.STR_UI("Text_war_repair"),
            _ => WarTexts.Fuel,
        };
        gems.Value = Tov_Language.STR_C("value_popup_mygem", Ink.Name, Format.Number(Tov_UserInfo.Instance.cash));
        infoText.Value = Tov_Language.STR(type == WarShortcut.Fuel ? "value_Guild_war_recharge_fuel" : "value_Guild_war_reduce_time");
        countNum.Show(Tov_Property.Gem, Tov_Data.Instance.GetWarReduceItemData((int)type, count)!.value);
    }

    protected override void OnUpdate()
    {
        if (isOver?.Invoke() == true)
        {
            Close();
            Popups.Toast(Tov_Language.STR(type == WarShortcut.Fuel ? MessageKey.FuelIsFull : "value_Guild_war_ship_ready"));
        }
    }
}
