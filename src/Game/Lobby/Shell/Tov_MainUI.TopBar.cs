using Stagecraft;

namespace Hollin.TovRPG;

// Name, level and purses.
public sealed partial class Tov_MainUI
{
    public Text nickName;

    public Purse gold, gem, ticket;

    /// <summary>The gauge of the experience within the level.</summary>
    public Picture? userExp;

    public Text userExpNum;

    public Picture? profileIcon;

    public void SetUserInfo()
    {
        PlayerCard.Show(nickName, userExpNum, userExp, profileIcon);
        SetGold();
        SetGem();
        SetTicket();
    }

    // The purses show every change by themselves. These calls only let them do so one frame earlier.

    public void SetGold() => gold.Refresh();

    public void SetGem() => gem.Refresh();

    public void SetTicket() => ticket.Refresh();

    /// <summary>Runs every second while tickets are missing.</summary>
    public void TicketTimeCheck() => ticket.Refresh();
}
