using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Brings the boss when few enemies are left, unless the squad has fallen with them.</summary>
public sealed class Tov_BossEvent : Tov_Event
{
    // Game seconds from the announcement until the boss's escort marches in, and from then until the boss lands.
    private const float TimeToEscort = 1.8f;
    private const float TimeToBoss = 1.2f;

    /// <summary>The name with which <see cref="Tov_EventManager.CheckEvent"/> sets the event off.</summary>
    internal const string Target = "bossEvent";

    /// <summary>The number of enemies at which the boss comes. The boss and its escort count too, though they aren't there yet.</summary>
    public int eventCount;

    /// <summary>The effect that is kept ready for the boss's landing. It must be the same as <see cref="Tov_UnitManager.bossEffectName"/>.</summary>
    public string bossEffectName = "";

    public override void Init()
    {
        targetName = Target;
        MakeLandingPool(bossEffectName);
    }

    public override bool CheckCondition() => isEnable && !Conductor.bWillEnd && Units.GetTotalUnitCount(Tov_SideLayer.Enemy) <= eventCount;

    public override void DoEvent(int param)
    {
        Log.Info("BossEvent");
        Conductor.gameUI?.SetBossAlarm(true);
        isEnable = false;
        StartRoutine(Enter());
    }

    /// <summary>Brings the escort and then the boss, unless the squad has fallen since the announcement.</summary>
    private static IEnumerator<Wait> Enter()
    {
        yield return Wait.Seconds(TimeToEscort);
        if (!Conductor.bWillEnd)
        {
            Units.ReadyUnitByDropBoss();
            yield return Wait.Seconds(TimeToBoss);
        }

        if (Conductor.bWillEnd)
        {
            Conductor.gameUI?.SetBossAlarm(false);
        }
        else
        {
            Units.DropBoss();
        }
    }
}
