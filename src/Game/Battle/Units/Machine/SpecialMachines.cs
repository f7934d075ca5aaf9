namespace Hollin.TovRPG;

/// <summary>A drummer's machine. It follows the army, and drums whenever it is near.</summary>
public class Tov_Fsm_Drumer : Tov_Fsm
{
    public override void CreateStates()
    {
        var wait = CreateState<Tov_StateWait>(bStart: true);
        CreateState<Tov_StateStart>();
        var move = CreateState<Tov_State_Move_Special>();
        var idle = CreateState<Tov_StateIdle_Drumer>();
        var drum = CreateState<Tov_StateDrum>();
        var hit = CreateState<Tov_StateHit>();

        move.SetTransition(DefaultEndEvent, idle);
        idle.SetTransition(DefaultEndEvent, drum);
        drum.SetTransition(DefaultEndEvent, idle);
        hit.SetTransition(DefaultEndEvent, idle);
        hit.SetTransition(WaitEvent, wait);
    }
}

/// <summary>The machine of a flag bearer, who waves a flag as a drummer drums.</summary>
public sealed class Tov_Fsm_Flag : Tov_Fsm_Drumer;

/// <summary>A healer's machine. It looks for wounded friends, goes to them and heals them.</summary>
public sealed class Tov_Fsm_Healer : Tov_Fsm
{
    /// <summary>The healer has come near enough to heal its target.</summary>
    public const string MeetWoundEvent = "MEET_WOUND";

    public override void CreateStates()
    {
        var wait = CreateState<Tov_StateWait>(bStart: true);
        CreateState<Tov_StateStart>();
        var idle = CreateState<Tov_StateIdle_Healer>();
        var move = CreateState<Tov_StateMove_Healer>();
        var heal = CreateState<Tov_StateHeal>();
        var hit = CreateState<Tov_StateHit>();

        idle.SetTransition(DefaultEndEvent, move);
        move.SetTransition(MeetWoundEvent, heal);
        move.SetTransition(DefaultEndEvent, idle);
        heal.SetTransition(DefaultEndEvent, idle);
        hit.SetTransition(DefaultEndEvent, idle);
        hit.SetTransition(WaitEvent, wait);
    }
}
