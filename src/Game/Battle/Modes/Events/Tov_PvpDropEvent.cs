using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets groups in reserve drop onto the field after some time, or earlier when their side has nobody left there. No map has such reserves at present.
/// </summary>
public sealed class Tov_PvpDropEvent : Tov_Event
{
    /// <summary>The number of hero slots before those that show the reserves.</summary>
    private const int FirstSlot = 3;

    /// <summary>The effect with which units land.</summary>
    public string bossEffectName = "";

    // The groups of each side, and the game seconds after which they come.
    public string[] playerGroupName = [];
    public string[] enemyGroupName = [];
    public float[] playerTimer = [];
    public float[] enemyTimer = [];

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
        for (int i = 0; i < playerTimer.Length; i++)
        {
            StartRoutine(Drop(Tov_SideLayer.Player, playerGroupName, playerTimer[i], i));
        }

        for (int i = 0; i < enemyTimer.Length; i++)
        {
            StartRoutine(Drop(Tov_SideLayer.Enemy, enemyGroupName, enemyTimer[i], i));
        }
    }

    public override bool CheckCondition() => isEnable;

    /// <summary>Does nothing, since the reserves come by themselves.</summary>
    public override void DoEvent(int param)
    {
    }

    public override void EventReset() => isEnable = false;

    /// <summary>Whether a side has somebody on the field, despite the name.</summary>
    public bool CheckEmptyUnit(bool player) => Units.GetActiveUnitCount(player ? Tov_SideLayer.Player : Tov_SideLayer.Enemy) > 0;

    /// <summary>Shows how long a side's reserve still waits, and then drops it.</summary>
    /// <param name="side">The side.</param>
    /// <param name="groups">The names of its groups.</param>
    /// <param name="timer">The game seconds for which the reserve waits.</param>
    /// <param name="entry">The number of the reserve among those of its side, counted from 0.</param>
    private IEnumerator<Wait> Drop(Tov_SideLayer side, string[] groups, float timer, int entry)
    {
        float left = timer - (Stage.Clock.Time - startTime);
        while (left > 0 && CheckEmptyUnit(side == Tov_SideLayer.Player))
        {
            Conductor.gameUI?.ReserveCool(side, entry + FirstSlot, left / timer);
            yield return Wait.Frame;
            left = timer - (Stage.Clock.Time - startTime);
        }

        if (entry < groups.Length)
        {
            // Only the first unit of the group lands from above.
            Units.UnitDrop(groups[entry], index: 0);
        }
    }
}
