using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks before a draw is paid for.</summary>
public sealed class Tov_Popup_GotchaConfirm : Tov_Popup
{
    public Text itemName;

    /// <summary>Tells what may be in a lucky letter. The names of the other draws say what they bring.</summary>
    public Text contents;

    public PriceButton cost;
    public Picture picture;

    /// <summary>The draw's row of the shop's table.</summary>
    [State]
    public ShopData.Param shopInfo = new();

    public static Sprite? PictureOf(ShopData.Param draw) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"draw-{draw.id}");

    public override void SetPopup()
    {
        picture.Sprite = PictureOf(shopInfo);
        itemName.Value = Tov_Language.STR("value_Shop_purchase", $"<color={Ink.Name}>{Tov_Language.STR_Data(shopInfo.name)}</color>");
        bool isLetter = (Tov_Property)shopInfo.itemid is not (Tov_Property.Hero or Tov_Property.Treasure);
        contents.Value = isLetter ? Tov_Language.STR("value_draw_letter") : "";
        cost.Show((Tov_Property)shopInfo.costtype, shopInfo.cost);
    }
}

/// <summary>Shows the box that a full gauge has sent to the mailbox.</summary>
public sealed class Tov_Popup_Mileage_Reward : Tov_Popup
{
    /// <summary>The boxes, by <see cref="mileageType"/>.</summary>
    public Tov_Property[] rewardIcon = [DrawRules.HeroBox, DrawRules.EquipmentBox];

    public Picture reward;
    public Text line;

    /// <summary>0 for the heroes' gauge, 1 for that of the equipment.</summary>
    [State]
    public int mileageType;

    public override void SetPopup()
    {
        reward.Sprite = ItemIcon.Sprite(rewardIcon[mileageType]);
        string received = Tov_Language.STR("value_popup_getItem", ItemIcon.Name((int)rewardIcon[mileageType]));
        line.Value = $"{received}\n{Tov_Language.STR(MessageKey.GoodsComeByMail)}";
    }
}
