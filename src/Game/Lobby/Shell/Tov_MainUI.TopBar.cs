using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// Name, level and purses.
public sealed partial class Tov_MainUI
{
    public Text nickName;

    /// <summary>The purses.</summary>
    public Text gold, gem, ticket;

    /// <summary>Experience within the level.</summary>
    public Picture? userExp;

    public Text userExpNum;

    public Picture? profileIcon;

    /// <summary>Time until the next ticket.</summary>
    public Text ticketTime;

    /// <summary>Stands there instead while no ticket is missing.</summary>
    public Text maxTime;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void SetUserInfo()
    {
        PlayerCard.Show(nickName, userExpNum, userExp, profileIcon);
        SetGold();
        SetGem();
        SetTicket();
        if (TicketText.IsFull)
        {
            ShowFullTickets();
        }
        else
        {
            maxTime.Value = "";
        }
    }

    public void SetGold() => gold.Value = Player.gold.ToString("N0", CultureInfo.InvariantCulture);

    public void SetGem() => gem.Value = Player.cash.ToString("N0", CultureInfo.InvariantCulture);

    public void SetTicket() => ticket.Value = TicketText.Count;

    /// <summary>A second has passed.</summary>
    public void TicketTimeCheck()
    {
        (curMenu as ITicketClock)?.TicketTimeCheck();
        if (TicketText.IsFull)
        {
            ShowFullTickets();
        }
        else
        {
            ticketTime.Value = TicketText.TimeLeft;
        }
    }

    private void ShowFullTickets()
    {
        ticketTime.Value = "";
        maxTime.Value = "MAX";
    }
}
