using System.Text.Json.Nodes;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

// What the player has agreed to: the terms, and notifications by day and by night.
public sealed partial class DesktopPublisher
{
    /// <summary>The hours at which the night ends and begins.</summary>
    private const int Morning = 8, Evening = 21;

    /// <summary>Shows the terms and answers with the player's consent, or null for a refusal. Without a window everybody agrees.</summary>
    public Action<Action<Consent?>> AskConsent { get; set; } = static answer => answer(new Consent(Advertising: true, AtNight: true));

    public void checkPublisherPolicy(string key)
    {
        StartRoutine(CheckWhenKnown());

        // Opening the save takes a moment, in which the title must not stand still. While that isn't possible, the title tells the player.
        IEnumerator<Wait> CheckWhenKnown()
        {
            while (true)
            {
                Task<bool> reading = Stage.Outside.ScriptsWaitFor(Task.Run(memory.TryRead));
                yield return Wait.Until(() => reading.IsCompleted);
                if (reading.Result)
                {
                    break;
                }

                yield return Wait.Seconds(1);
            }

            CheckConsent(key);
        }
    }

    public bool isAdvertiseTerm() => memory.Record.Consent is { Advertising: true };

    public bool isAdvertiseNightTerm() => memory.Record.Consent is { AtNight: true };

    public void setAdvertisePolicy(bool adTermsAgree, bool adNightAgree)
    {
        // Before the player has agreed to the terms there is nothing to change. They will be asked then.
        if (memory.Record.Consent != null)
        {
            memory.Change(record => record with { Consent = new Consent(adTermsAgree, adNightAgree) });
        }
    }

    /// <summary>This has no effect, since no server sends messages to a desktop. The choice is only remembered.</summary>
    public void setPushAllow(bool allow) => memory.Change(record => record with { PushAllowed = allow });

    /// <summary>Reminders are the only notifications of a desktop, so this is the same choice as that of <see cref="setAdvertisePolicy"/>.</summary>
    public void setLocalPushAllow(bool allow) => setAdvertisePolicy(allow, isAdvertiseNightTerm());

    /// <summary>Sets a reminder, whatever the player has chosen. That counts when its time has come.</summary>
    public void registerAlarm(int alarmId, long intervalTime, string jsonMessage)
    {
        JsonNode? message = JsonNode.Parse(jsonMessage);
        DateTime time = Stage.Clock.Now.AddMilliseconds(intervalTime);
        Stage.Device.Alarms.Set(new Alarm(alarmId, time, (string?)message?["title"] ?? "", (string?)message?["content"] ?? ""));
    }

    /// <summary>
    /// Drops reminders for a player who wants none, and keeps those of the night until the morning for one who wants to sleep. They also wait as long as the save
    /// can't be read, since nobody knows then what the player wants.
    /// </summary>
    private AlarmFate DecideAlarm()
    {
        if (!memory.TryRead())
        {
            return AlarmFate.Waits;
        }

        if (!isAdvertiseTerm())
        {
            return AlarmFate.IsDropped;
        }

        bool isNight = Stage.Clock.Now.Hour is < Morning or >= Evening;
        return isNight && !isAdvertiseNightTerm() ? AlarmFate.Waits : AlarmFate.Rings;
    }

    private void CheckConsent(string key)
    {
        if (memory.Record.Consent != null)
        {
            Answer(key, "onCheckPublisherPolicy", Constants.RESPONSE_SUCCESS);
            return;
        }

        AskConsent(consent =>
        {
            if (consent == null)
            {
                Answer(key, "onCheckPublisherPolicyFail", Constants.RESPONSE_USER_CANCEL);
                return;
            }

            memory.Change(record => record with { Consent = consent });
            Answer(key, "onCheckPublisherPolicy", Constants.RESPONSE_SUCCESS);
        });
    }
}
