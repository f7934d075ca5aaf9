using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Few enemies are left: the boss comes.</summary>
public sealed class Tov_BossEvent : Tov_Event
{
    /// <summary>So many enemies call it.</summary>
    public int eventCount;

    public string bossEffectName = "";

    public override void Init()
    {
        targetName = "bossEvent";
        MakeLandingPool(bossEffectName);
    }

    public override bool CheckCondition() => isEnable && Units.GetTotalUnitCount(Tov_SideLayer.Enemy) <= eventCount;

    public override void DoEvent(int param)
    {
        Log.Info("BossEvent");
        Conductor.gameUI?.SetBossAlarm(true);
        isEnable = false;
        StartRoutine(Enter());
    }

    private static IEnumerator<Wait> Enter()
    {
        yield return Wait.Seconds(1.8f);
        Units.ReadyUnitByDropBoss();
        yield return Wait.Seconds(1.2f);
        Units.DropBoss();
    }
}
