using System.Text.Json.Nodes;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

// What the player has agreed to: the terms, advertisements, messages and reminders.
public sealed partial class DesktopPublisher
{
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

    public void setPushAllow(bool allow) => memory.Change(record => record with { PushAllowed = allow });

    public void setLocalPushAllow(bool allow)
    {
        memory.Change(record => record with { LocalPushAllowed = allow });
        if (!allow)
        {
            foreach (Alarm alarm in Stage.Device.Alarms.All.ToArray())
            {
                Stage.Device.Alarms.Cancel(alarm.Number);
            }
        }
    }

    public void registerAlarm(int alarmId, long intervalTime, string jsonMessage)
    {
        if (memory.Record.LocalPushAllowed)
        {
            JsonNode? message = JsonNode.Parse(jsonMessage);
            DateTime time = Stage.Clock.Now.AddMilliseconds(intervalTime);
            Stage.Device.Alarms.Set(new Alarm(alarmId, time, (string?)message?["title"] ?? "", (string?)message?["content"] ?? ""));
        }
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
