using Stagecraft;
using MemberState = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG;

// What gems buy on the map, and the reminder of a finished repair.
public sealed partial class Tov_WarMapUI
{
    /// <summary>
    /// The time for which this screen has set the reminder, or the default value once it has cancelled it. At first it is null, since the device may still have
    /// a reminder from an earlier visit.
    /// </summary>
    private DateTime? alarmTime;

    /// <summary>Offers to shorten the time for which the ship rests after a move.</summary>
    public void OnBtnReduceMove() => Offer(WarShortcut.Move, War.reduceMoveCount);

    public void OnBtnReduceRepair() => Offer(WarShortcut.Repair, War.reduceRepairCount);

    public void OnRechargeFuel()
    {
        if (IsFuelFull())
        {
            Popups.Toast(Tov_Language.STR(MessageKey.FuelIsFull));
        }
        else
        {
            Offer(WarShortcut.Fuel, War.fuelUseCount);
        }
    }

    /// <summary>Buys a shortcut, after the player has agreed. Requests count the kinds from 1.</summary>
    public void RequestReduceItem(WarShortcut kind) => this.Ask(
        new Tov_NetGuildWarReduceItem { data = new() { type = (int)kind + 1 } },
        apply: War.TakeShortcut,
        show: _ => ResultReduceItem(kind),
        known: WarRequests.Refusals());

    /// <summary>Switches the reminder on or off.</summary>
    public void PushToggleOnOff() => this.Ask(new Tov_NetGuildWarPushOnOff(), show: ResultPushOnOff);

    private void ResultPushOnOff(Tov_NetGuildWarPushOnOff.ResultInfo answer)
    {
        Me.push_notice = answer.push_notice;
        SetRepairAlarm();
        if (answer.push_notice == 1 && Stage.Preferences.GetInt(PreferenceKey.Push) == 0)
        {
            Popups.Toast(Tov_Language.STR("value_Guild_war_not_reminded"));
        }
    }

    private void Offer(WarShortcut kind, int boughtBefore) =>
        Popups.Open<Tov_Popup_GuildWarReduceTime>(popup =>
        {
            popup.type = kind;
            popup.count = boughtBefore;
            popup.actionOk = () => RequestReduceItem(kind);

            // The other two shorten a ship's rest or its repair, and are of no use once that is over.
            popup.isOver = kind == WarShortcut.Fuel ? IsFuelFull : static () => !IsBusy;
        });

    private static bool IsFuelFull() => War.fuelCount >= War.maxFuelCount;

    private void ResultReduceItem(WarShortcut kind)
    {
        ShowFuel();
        Flourish.Burst(kind == WarShortcut.Fuel ? fuelCount.Node : reduceBtnPanel, SoundId.Purchase);
        if (kind == WarShortcut.Fuel)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.FuelIsFull));
        }

        map.ResetMyInfo();
    }

    /// <summary>Lets the device remind the player of a finished repair, since the server can't. There is no reminder if the war ends first.</summary>
    private void SetRepairAlarm()
    {
        bool isWanted = Me is { state: MemberState.dead, push_notice: 1 } && Me.actionEndTime < War.seasonEndTime;
        DateTime time = isWanted ? Me.actionEndTime : default;
        if (time == alarmTime)
        {
            return;
        }

        alarmTime = time;

        // The publisher's service sets the device's alarms, but can't cancel them.
        Stage.Device.Alarms.Cancel(AlarmNumber.ShipRepaired);
        if (time > Stage.Clock.Now)
        {
            long delay = (long)(time - Stage.Clock.Now).TotalMilliseconds;
            Tov_GameManager.Instance.ZPSDK.RegisterAlarm(
                AlarmNumber.ShipRepaired, delay, Tov_Language.STR("push_war_repair_title"), Tov_Language.STR("push_war_repair_msg"));
        }
    }
}
