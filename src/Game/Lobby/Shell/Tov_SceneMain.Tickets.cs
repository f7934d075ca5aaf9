using Stagecraft;

namespace Hollin.TovRPG;

// The ticket clock. It keeps the copy of the server's clock going while tickets are missing.
public sealed partial class Tov_SceneMain
{
    /// <summary>Seconds in which a ticket comes back.</summary>
    public float ticketTimeDelay = 180;

    /// <summary>When a counted second has taken longer than this, the computer has slept or its clock was set, and the count is worthless.</summary>
    private static readonly TimeSpan ClockJump = TimeSpan.FromSeconds(10);

    private Routine? ticketClock;

    private void StartTicketClock()
    {
        ticketClock?.Stop();
        ticketClock = Manager.StartRoutine(CheckTicketTime());
    }

    private IEnumerator<Wait> CheckTicketTime()
    {
        GetTicketTime();
        while (bSceneActive)
        {
            while (Player.ticket >= Player.maxTicket)
            {
                yield return Wait.Frame;
            }

            DateTime before = Manager.Stage.Clock.Now;
            yield return Wait.Seconds(1);
            Manager.serverTime = Manager.serverTime.AddSeconds(1);
            bool hasJumped = (Manager.Stage.Clock.Now - before).Duration() > ClockJump;
            if (hasJumped || (Manager.serverTime - Player.lastTicketTime).TotalSeconds > ticketTimeDelay)
            {
                GetTicketTime();
            }

            UI!.TicketTimeCheck();
        }
    }

    public void GetTicketTime() => UI!.Ask(new Tov_NetTicketCheck(), apply: TicketChectResult, show: _ => UI!.SetUserInfo(), busy: false);

    private static void TicketChectResult(Tov_NetTicketCheck.ResultInfo answer)
    {
        Player.lastTicketTime = Wire.ReadTime(answer.ticket_last_time);
        Player.ticket = answer.ticket_count;
        Manager.serverTime = Wire.ReadTime(answer.ticket_current_time);
    }

    /// <summary>Reminds the player when all tickets are back.</summary>
    private void SetTicketAlarm()
    {
        int delay = (int)ticketTimeDelay * (Player.maxTicket - Player.ticket) * 1000;
        if (delay >= 1)
        {
            Manager.ZPSDK.RegisterAlarm(1, delay, Tov_Language.STR("push_scenario_ticket_title"), Tov_Language.STR("push_scenario_ticket_msg"));
        }
    }
}
