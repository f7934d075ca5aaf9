using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A menu that shows when the next ticket comes.</summary>
public interface ITicketClock
{
    void TicketTimeCheck();
}

// Name, level and purses.
public sealed partial class Tov_MainUI
{
    private static readonly TimeSpan TicketTime = TimeSpan.FromMinutes(3);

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
        if (Player.ticket < Player.maxTicket)
        {
            maxTime.Value = "";
        }
        else
        {
            ShowFullTickets();
        }
    }

    public void SetGold() => gold.Value = Player.gold.ToString("N0", CultureInfo.InvariantCulture);

    public void SetGem() => gem.Value = Player.cash.ToString("N0", CultureInfo.InvariantCulture);

    public void SetTicket() => ticket.Value = $"{Player.ticket}/{Player.maxTicket}";

    /// <summary>A second has passed.</summary>
    public void TicketTimeCheck()
    {
        (curMenu as ITicketClock)?.TicketTimeCheck();
        if (Player.ticket >= Player.maxTicket)
        {
            ShowFullTickets();
            return;
        }

        TimeSpan left = TicketTime - (Tov_GameManager.Instance.serverTime - Player.lastTicketTime);
        ticketTime.Value = left < TimeSpan.Zero ? "00:00" : left.ToString(@"mm\:ss", CultureInfo.InvariantCulture);
    }

    private void ShowFullTickets()
    {
        ticketTime.Value = "";
        maxTime.Value = "MAX";
    }
}
