using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets groups in reserve drop onto the field after some time, or earlier when their side has nobody left there. Reserved: no map has such reserves.
/// </summary>
public sealed class Tov_PvpDropEvent : Tov_Event
{
    /// <summary>The number of hero slots before those that show the reserves.</summary>
    private const int FirstSlot = 3;

    /// <summary>The effect that is kept ready for the units' landings. It must be the same as <see cref="Tov_UnitManager.bossEffectName"/>.</summary>
    public string bossEffectName = "";

    /// <summary>The names of each side's groups in reserve.</summary>
    public string[] playerGroupName = [], enemyGroupName = [];

    /// <summary>The game seconds after which each of these groups comes.</summary>
    public float[] playerTimer = [], enemyTimer = [];

    /// <summary>The game time at which the reserves began to wait.</summary>
    [State]
    public float startTime;

    public override void Init()
    {
        targetName = "PvpDropEvent";
        MakeLandingPool(bossEffectName);
        isEnable = false;
    }

    public override void EventStart()
    {
        startTime = Stage.Clock.Time;
        isEnable = true;
        DropAll(Tov_SideLayer.Player, playerGroupName, playerTimer);
        DropAll(Tov_SideLayer.Enemy, enemyGroupName, enemyTimer);
    }

    public override bool CheckCondition() => isEnable;

    /// <summary>Does nothing, since the reserves come by themselves.</summary>
    public override void DoEvent(int param)
    {
    }

    /// <summary>Disables the event. Groups that are already waiting still drop. Reserved, like every event's EventReset.</summary>
    public override void EventReset() => isEnable = false;

    /// <summary>Returns the opposite of what its name says: whether a side still has somebody on the field.</summary>
    public bool CheckEmptyUnit(bool player) => Units.GetActiveUnitCount(player ? Tov_SideLayer.Player : Tov_SideLayer.Enemy) > 0;

    private void DropAll(Tov_SideLayer side, string[] groups, float[] timers)
    {
        foreach ((int i, float timer) in timers.Index())
        {
            StartRoutine(Drop(side, FirstSlot + i, timer, groups.ElementAtOrDefault(i)));
        }
    }

    /// <summary>Shows how long a group in reserve still waits, and then drops it.</summary>
    /// <param name="side">The side.</param>
    /// <param name="slot">The hero slot that shows it.</param>
    /// <param name="timer">The game seconds for which the group waits.</param>
    /// <param name="group">The group's name, or null for a time without a group.</param>
    private IEnumerator<Wait> Drop(Tov_SideLayer side, int slot, float timer, string? group)
    {
        float left = timer - (Stage.Clock.Time - startTime);
        while (left > 0 && CheckEmptyUnit(side == Tov_SideLayer.Player))
        {
            Conductor.gameUI?.ReserveCool(side, slot, left / timer);
            yield return Wait.Frame;
            left = timer - (Stage.Clock.Time - startTime);
        }

        if (group != null)
        {
            // Only the first unit of the group lands from above.
            Units.UnitDrop(group, index: 0);
        }
    }
}
