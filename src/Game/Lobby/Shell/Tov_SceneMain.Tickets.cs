using Stagecraft;

namespace Hollin.TovRPG;

// The clock by which tickets come back. While tickets are missing, it keeps the copy of the server's clock going.
public sealed partial class Tov_SceneMain
{
    /// <summary>The seconds in which a ticket comes back.</summary>
    public float ticketTimeDelay = (float)Tov_Data.TicketInterval.TotalSeconds;

    /// <summary>
    /// When a counted second has taken longer than this, the computer has slept or its clock was set. Then the server must be asked for its time again.
    /// </summary>
    private static readonly TimeSpan ClockJump = TimeSpan.FromSeconds(10);

    /// <summary>The running clock. <see cref="Leave"/> stops it at once, whatever it is waiting for.</summary>
    private Routine? ticketClock;

    private void StartTicketClock()
    {
        ticketClock?.Stop();
        ticketClock = Manager.StartRoutine(CheckTicketTime());
    }

    /// <summary>Counts the seconds while tickets are missing, and asks the server for the next ticket when it is due.</summary>
    private IEnumerator<Wait> CheckTicketTime()
    {
        GetTicketTime();
        while (bSceneActive)
        {
            if (Player.ticket >= Player.maxTicket)
            {
                // Nobody needs the server's time while no ticket is missing, so its copy stands still until then.
                yield return Wait.Until(static () => Player.ticket < Player.maxTicket);
                GetTicketTime();
            }

            DateTime before = Manager.Stage.Clock.Now;
            yield return Wait.Seconds(1);

            // The game's seconds can be shorter than real ones, as while the airship gains levels.
            TimeSpan passed = Manager.Stage.Clock.Now - before;
            bool hasJumped = passed.Duration() > ClockJump;
            Manager.serverTime += hasJumped ? TimeSpan.Zero : passed;
            bool isTicketDue = (Manager.serverTime - Player.lastTicketTime).TotalSeconds > ticketTimeDelay;
            if (hasJumped || isTicketDue)
            {
                GetTicketTime();
            }

            UI!.TicketTimeCheck();
        }
    }

    /// <summary>Asks the server for the tickets, and for its time.</summary>
    public void GetTicketTime() => UI!.Ask(new Tov_NetTicketCheck(), apply: TicketChectResult, show: _ => UI!.SetUserInfo(), busy: false);

    /// <summary>Takes over the tickets, and the server's time.</summary>
    public static void TicketChectResult(Tov_NetTicketCheck.ResultInfo answer)
    {
        Player.lastTicketTime = Wire.ReadTime(answer.ticket_last_time);
        Player.ticket = answer.ticket_count;
        Manager.serverTime = Wire.ReadTime(answer.ticket_current_time);
    }

    /// <summary>Puts off the reminder that a stage has set, if there is one, since an expedition has taken tickets too.</summary>
    public void PutOffTicketAlarm()
    {
        if (Manager.Stage.Device.Alarms.All.Any(static alarm => alarm.Number == AlarmNumber.Tickets))
        {
            SetTicketAlarm();
        }
    }

    /// <summary>Reminds the player when all tickets are back.</summary>
    private void SetTicketAlarm()
    {
        // Each missing ticket counts in full, though part of its time may have passed. So the reminder never comes too early.
        int milliseconds = (int)ticketTimeDelay * (Player.maxTicket - Player.ticket) * 1000;
        if (milliseconds > 0)
        {
            string title = Tov_Language.STR("push_scenario_ticket_title"), message = Tov_Language.STR("push_scenario_ticket_msg");
            Manager.ZPSDK.RegisterAlarm(AlarmNumber.Tickets, milliseconds, title, message);
        }
    }
}
