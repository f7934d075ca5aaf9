using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets groups in reserve drop onto the field after some time, or earlier when their side has nobody left there.</summary>
public sealed class Tov_PvpDropEvent : Tov_Event
{
    /// <summary>The number of hero slots before those that show the reserves.</summary>
    private const int FirstSlot = 3;

    public string bossEffectName = "";

    // The groups of each side, and the game seconds after which they come.
    public string[] playerGroupName = [];
    public string[] enemyGroupName = [];
    public float[] playerTimer = [];
    public float[] enemyTimer = [];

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

    public override void DoEvent(int param)
    {
    }

    public override void EventReset() => isEnable = false;

    /// <summary>Whether a side has somebody on the field, despite the name.</summary>
    public bool CheckEmptyUnit(bool player) => Units.GetActiveUnitCount(player ? Tov_SideLayer.Player : Tov_SideLayer.Enemy) > 0;

    private IEnumerator<Wait> Drop(Tov_SideLayer side, string[] groups, float timer, int entry)
    {
        while (Stage.Clock.Time - startTime is var passed && passed < timer && CheckEmptyUnit(side == Tov_SideLayer.Player))
        {
            Conductor.gameUI?.ReserveCool(side, entry + FirstSlot, (timer - passed) / timer);
            yield return Wait.Frame;
        }

        if (entry < groups.Length)
        {
            Units.UnitDrop(groups[entry], 0);
        }
    }
}
