using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows how much of a currency or an item the player has, and follows every change by itself.
/// Its templates are <c>interface/purse</c> and <c>interface/purse-small</c>.
/// </summary>
public sealed class Purse : Component
{
    /// <summary>The width that a hidden plus button leaves to the amount, in units of the screen.</summary>
    private const float PlusWidth = 22;

    public Tov_Property item = Tov_Property.GoldCoin;
    public Picture icon;
    public Text amount;

    /// <summary>
    /// The button that opens the shop where the item is sold, unless the template binds it to something else. It is hidden when it has nothing to do.
    /// </summary>
    public Button? plus;

    /// <summary>The time until the next ticket, and the word that takes its place while the player has all tickets.</summary>
    public Text? ticketTime, maxTime;

    /// <summary>What the texts show at present.</summary>
    private State? shown;

    /// <summary>Whether the amount stands there without its last digits.</summary>
    private bool isShort;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private Tov_ShopType? ShopTab => item switch
    {
        Tov_Property.GoldCoin => Tov_ShopType.GoldShop,
        Tov_Property.Gem => Tov_ShopType.GemShop,
        Tov_Property.Ticket or Tov_Property.Upgrade_1 => Tov_ShopType.ItemShop,
        _ => null,
    };

    /// <summary>Shows a change at once instead of in the next frame.</summary>
    public void Refresh()
    {
        var state = new State(Player.Amount(item), Player.maxTicket, Tov_GameManager.Instance.serverTime, Player.lastTicketTime);
        if (state == shown)
        {
            return;
        }

        shown = state;
        if (item != Tov_Property.Ticket)
        {
            ShowAmount(state.Amount);
            return;
        }

        bool isFull = state.Amount >= state.MostTickets;
        amount.Value = Format.Fraction(state.Amount, state.MostTickets);
        ticketTime?.Value = isFull ? "" : Format.Timer(Tov_Data.TicketInterval - (state.Now - state.LastTicket));
        maxTime?.Value = isFull ? Tov_Language.STR("Text_max") : "";
    }

    protected override void OnCreated()
    {
        icon.Sprite = ItemIcon.Sprite(item);
        bool isBoundByTemplate = plus is { Click.Bound.Count: > 0 };
        if (plus == null || isBoundByTemplate)
        {
            return;
        }

        if (ShopTab is { } tab)
        {
            plus.Click.Add(() => Tov_MainUI.InstanceOrNone?.ShopMenu((int)tab));
        }
        else
        {
            plus.Node.SetActive(false);
            amount.Node.Place!.OffsetMax += new Vector2(PlusWidth, 0);
        }
    }

    protected override void OnEnabled() => Refresh();

    protected override void OnUpdate() => Refresh();

    /// <summary>Writes the whole number if it fits. Otherwise it leaves out the last digits, as in "12,345K".</summary>
    private void ShowAmount(int count)
    {
        bool wasShort = isShort;
        amount.Value = Format.Number(count);

        // Otherwise the number that is still running would be measured.
        amount.Meanwhile = null;
        isShort = amount.Overflows;
        if (isShort)
        {
            amount.Value = $"{Format.Number(count / 1000)}K";
            if (amount.Overflows)
            {
                amount.Value = $"{Format.Number(count / 1_000_000)}M";
            }
        }

        if (isShort || wasShort)
        {
            // A number can't run to one that counts something else.
            amount.Get<RunningNumber>()?.BeginAnew();
        }
    }

    /// <summary>Everything on which the purse's texts depend.</summary>
    private readonly record struct State(int Amount, int MostTickets, DateTime Now, DateTime LastTicket);
}
