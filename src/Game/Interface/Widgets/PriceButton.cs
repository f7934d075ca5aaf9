using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A button with a price. While the player can't afford it, it is pale with a red price, and a press tells what is missing instead of clicking.
/// It spends nothing itself. Its templates are <c>interface/button-price</c> and its variants.
/// </summary>
public sealed class PriceButton : Component
{
    /// <summary>The text style of a price that is too high: red, for a button of paper.</summary>
    public const string ShortStyle = "price-short";

    public Tov_Property item = Tov_Property.GoldCoin;
    public int price;
    public Picture icon;
    public Text priceText;

    /// <summary>The label that says what the button does, if there is one.</summary>
    public Text? label;

    /// <summary>The look that the template gives. It is read from the button before the first change.</summary>
    private Look? usualLook;

    public bool CanAfford => Tov_UserInfo.Instance.Amount(item) >= price;

    /// <summary>Runs when the player has too little, in place of the sound and the toast "Not enough gold.".</summary>
    public Action? WhenShort { get; set; }

    public void Show(Tov_Property currency, int amount)
    {
        item = currency;
        price = amount;
        icon.Node.SetActive(true);
        icon.Sprite = ItemIcon.Sprite(item);
        priceText.Value = IsTicket(item) ? $"-{Format.Number(price)}" : Format.Number(price);
        ShowWhetherAffordable();
    }

    /// <summary>
    /// Shows a price in real money, as the store writes it. It never counts as too high here, since only the store knows whether the player can pay.
    /// </summary>
    public void ShowStorePrice(string text)
    {
        item = Tov_Property.Cash;
        price = 0;
        icon.Node.SetActive(false);
        priceText.Value = text;

        // Money is only paid by a click, so from now on no key presses this button.
        Get<Button>()!.Keys = ButtonKeys.None;
        ShowWhetherAffordable();
    }

    protected override void OnCreated()
    {
        Get<Button>()!.MayClick = CheckPrice;

        // A button that was hidden until now may already have a price in real money.
        if (item != Tov_Property.Cash)
        {
            Show(item, price);
        }
    }

    /// <summary>Lets the button ignore a press right after it has appeared, since that press was meant for what was there before.</summary>
    protected override void OnEnabled() => Stage.Input.Renew(Node);

    protected override void OnLateUpdate() => ShowWhetherAffordable();

    /// <summary>Whether the item is a ticket. What a fight takes in tickets is written with a minus sign, and not like a price.</summary>
    private static bool IsTicket(Tov_Property item) =>
        item is Tov_Property.Ticket or Tov_Property.Ticket_PVP or Tov_Property.Ticket_Week or Tov_Property.Ticket_Power;

    /// <summary>Changes the look when the price has come into the player's reach or gone out of it.</summary>
    private void ShowWhetherAffordable()
    {
        Button button = Get<Button>()!;
        usualLook ??= new Look(button.Body?.Sprite, button.PressedSprite, label?.Style, priceText.Style);
        string style = CanAfford ? usualLook.PriceStyle : ShortStyle;
        if (priceText.Style == style)
        {
            // The button has the right look already.
            return;
        }

        Look look = CanAfford ? usualLook : PaleLook();
        priceText.Style = look.PriceStyle;
        label?.Style = look.LabelStyle!;
        button.ChangeLook(look.Rest, look.Pressed);
    }

    /// <summary>The look while the player can't afford the price.</summary>
    private static Look PaleLook()
    {
        Tov_AssetLoader assets = Tov_AssetLoader.Instance;
        return new Look(
            Rest: assets.GetSpriteFromFile("interface", "button-plain"),
            Pressed: assets.GetSpriteFromFile("interface", "button-plain-pressed"),
            LabelStyle: "button-plain",
            PriceStyle: ShortStyle);
    }

    /// <summary>Decides whether a press counts as a click. If the player has too little, it tells so instead.</summary>
    private bool CheckPrice()
    {
        if (CanAfford)
        {
            return true;
        }

        (WhenShort ?? TellShortage)();
        return false;
    }

    private void TellShortage()
    {
        Tov_SoundManager.Play(SoundId.Refuse);
        Popups.Toast(Tov_Language.STR("value_Shortage", ItemIcon.Word(item)));
    }

    /// <summary>How the button looks: its two pictures, and the styles of its label and of its price.</summary>
    private sealed record Look(Sprite? Rest, Sprite? Pressed, string? LabelStyle, string PriceStyle);
}
