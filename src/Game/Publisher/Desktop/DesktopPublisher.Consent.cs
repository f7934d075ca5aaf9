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
        if (accounts.Record.Consent != null)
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

            accounts.Record.Consent = consent;
            accounts.Save();
            Answer(key, "onCheckPublisherPolicy", Constants.RESPONSE_SUCCESS);
        });
    }

    public bool isAdvertiseTerm() => accounts.Record.Consent is { Advertising: true };

    public bool isAdvertiseNightTerm() => accounts.Record.Consent is { AtNight: true };

    public void setAdvertisePolicy(bool adTermsAgree, bool adNightAgree)
    {
        // Before the player has agreed to the terms there is nothing to change. They will be asked then.
        if (accounts.Record.Consent != null)
        {
            accounts.Record.Consent = new Consent(adTermsAgree, adNightAgree);
            accounts.Save();
        }
    }

    public void setPushAllow(bool allow)
    {
        accounts.Record.PushAllowed = allow;
        accounts.Save();
    }

    public void setLocalPushAllow(bool allow)
    {
        accounts.Record.LocalPushAllowed = allow;
        accounts.Save();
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
        if (accounts.Record.LocalPushAllowed)
        {
            JsonNode? message = JsonNode.Parse(jsonMessage);
            DateTime time = Stage.Clock.Now.AddMilliseconds(intervalTime);
            Stage.Device.Alarms.Set(new Alarm(alarmId, time, (string?)message?["title"] ?? "", (string?)message?["content"] ?? ""));
        }
    }
}
