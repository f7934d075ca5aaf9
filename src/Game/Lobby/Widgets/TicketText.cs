using System.Globalization;

namespace Hollin.TovRPG;

/// <summary>A menu that shows when the next ticket comes.</summary>
public interface ITicketClock
{
    void TicketTimeCheck();
}

/// <summary>How the menus write the player's tickets.</summary>
public static class TicketText
{
    /// <summary>A missing ticket comes back after it.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromMinutes(3);

    public static bool IsFull => Player.ticket >= Player.maxTicket;

    public static string Count => $"{Player.ticket}/{Player.maxTicket}";

    /// <summary>Until the next ticket; nothing while none is missing.</summary>
    public static string TimeLeft
    {
        get
        {
            TimeSpan left = Pause - (Tov_GameManager.Instance.serverTime - Player.lastTicketTime);
            return IsFull ? "" : left < TimeSpan.Zero ? "00:00" : left.ToString(@"mm\:ss", CultureInfo.InvariantCulture);
        }
    }

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;
}
