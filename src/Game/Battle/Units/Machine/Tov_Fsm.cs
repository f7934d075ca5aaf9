using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The state machine of a soldier or a hero.</summary>
public class Tov_Fsm : kFsm
{
    /// <summary>The target is in reach.</summary>
    public const string MeetEnemyEvent = "MEET_ENEMY";

    /// <summary>The target is dead, or no longer in reach.</summary>
    public const string KilledEnemyEvent = "KILL_ENEMY";

    /// <summary>The unit can't act after a hit, for example because it is frozen.</summary>
    public const string WaitEvent = "WAIT";

    public override void Init()
    {
        base.Init();
        CreateStates();
    }

    /// <summary>Changes the state, except that of a hero who is casting.</summary>
    public override void SetCurState(string state)
    {
        if (curStateName != "Skill" || Get<Tov_Soldier_Hero>() is not { castSkill: true })
        {
            base.SetCurState(state);
        }
    }

    public virtual void CreateStates()
    {
        // No transition leads to Start, Hit, Run or Skill. Other code sets these states.
        var wait = CreateState<Tov_StateWait>(bStart: true);
        CreateState<Tov_StateStart>();
        var idle = CreateState<Tov_StateIdle>();
        var move = CreateState<Tov_StateMove>();
        var attack = CreateState<Tov_StateAttack>();
        var hit = CreateState<Tov_StateHit>();
        var run = CreateState<Tov_StateRun>();
        if (Get<Tov_Unit>() is { unitType: Tov_UnitType.HERO })
        {
            CreateState<Tov_StateSkill>();
        }

        idle.SetTransition(DefaultEndEvent, move);
        idle.SetTransition(MeetEnemyEvent, attack);
        move.SetTransition(MeetEnemyEvent, attack);

        // A march ends in this way only when its unit has died.
        move.SetTransition(DefaultEndEvent, wait);
        attack.SetTransition(KilledEnemyEvent, idle);

        // Reserved: every end of an attack names its event.
        attack.SetTransition(DefaultEndEvent, wait);
        hit.SetTransition(DefaultEndEvent, idle);
        hit.SetTransition(WaitEvent, wait);
        run.SetTransition(DefaultEndEvent, wait);
    }

    /// <summary>Runs the state's actions. In a pause nothing moves, not even what moves by frames.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Clock.Delta > 0)
        {
            base.OnUpdate();
        }
    }
}
