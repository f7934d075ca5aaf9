using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells what the player has too little of, and offers the shop. <see cref="Popups.Shortage"/> opens it.</summary>
public sealed class Tov_Popup_Shortage : Tov_Popup
{
    public Picture icon;
    public Text info;

    /// <summary>The name of what is missing, in the player's language.</summary>
    [State]
    public string propertyName = "";

    /// <summary>The tab of the shop that sells it, as a number of <see cref="Tov_ShopType"/>.</summary>
    [State]
    public int shortageType;

    public override void SetPopup() =>
        info.Value = $"{Tov_Language.STR("value_Shortage", propertyName)}\n{Tov_Language.STR("value_Shortage_Shop", propertyName)}";
}
