using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Brings waves without end, each stronger than the last.</summary>
public sealed class Tov_RegenEvent : Tov_Event
{
    /// <summary>The ids of the two bosses, which come in turn.</summary>
    public const int FirstBoss = 9005, LastBoss = 9006;

    /// <summary>The game seconds between two checks whether the next wave is due.</summary>
    private const float CheckTime = 0.2f;

    /// <summary>The least game seconds between two waves.</summary>
    private const float Rest = 5;

    /// <summary>When no more enemies than this are left, the next wave comes early, so that the fight hardly pauses.</summary>
    private const int FewEnemies = 1;

    /// <summary>The parent of a wave's unit points.</summary>
    public Node group;

    /// <summary>The game seconds until the next wave comes, however many enemies are left.</summary>
    public float waveTimer;

    /// <summary>The number of levels by which each wave is higher than the last.</summary>
    public int levelPlus;

    /// <summary>What each wave adds to the factors on its units' numbers.</summary>
    public Tov_UnitStatus statusPlus = new();

    /// <summary>The effect that is kept ready for the bosses' landings. It must be the same as <see cref="Tov_UnitManager.bossEffectName"/>.</summary>
    public string bossEffectName = "";

    /// <summary>The game time at which the last wave came.</summary>
    [State]
    public float startTime;

    /// <summary>The number of waves that have come.</summary>
    [State]
    public int waveLevel;

    public override void Init()
    {
        // No object has this name. The rules of the raid start the event.
        targetName = "RegenEvent";
        MakeLandingPool(bossEffectName);
    }

    public override void EventStart()
    {
        startTime = Stage.Clock.Time;
        isEnable = true;
        StartRoutine(Watch());
    }

    private IEnumerator<Wait> Watch()
    {
        while (isEnable && !Conductor.bWillEnd)
        {
            bool comes = CheckCondition();
            if (comes)
            {
                DoEvent(param: 0);
            }

            yield return Wait.Seconds(comes ? Rest : CheckTime);
        }
    }

    /// <summary>Whether the next wave is due: the last one came long enough ago, or has nearly been beaten.</summary>
    public override bool CheckCondition() =>
        isEnable && (Stage.Clock.Time - startTime > waveTimer || Units.GetActiveUnitCount(Tov_SideLayer.Enemy) <= FewEnemies);

    /// <summary>Brings the next wave, and makes the wave's points stronger for the one after it.</summary>
    public override void DoEvent(int param)
    {
        Log.Info("Load Event");
        startTime = Stage.Clock.Time;
        waveLevel++;
        string wave = group.Name + waveLevel;
        Conductor.sceneMap?.LoadUnit(group, wave);
        foreach (Node unit in Units.GetUnits(wave) ?? [])
        {
            if (unit.Get<Tov_Soldier>() is { isBoss: true })
            {
                Units.DropBoss(unit);
            }
        }

        Units.SetActiveUnit(wave);
        Conductor.FSMPlay(wave);
        StrengthenNextWave();
    }

    /// <summary>Makes the wave's points stronger, and gives the boss's point the other of the two bosses.</summary>
    private void StrengthenNextWave()
    {
        foreach (Tov_MapUnitPoint point in group.GetAllBelow<Tov_MapUnitPoint>())
        {
            if (point.boss)
            {
                point.unitId = point.unitId >= LastBoss ? FirstBoss : point.unitId + 1;
            }

            point.minLevel += levelPlus;
            point.maxLevel += levelPlus;
            point.settingStatus.AddStatus(statusPlus);
        }
    }
}
