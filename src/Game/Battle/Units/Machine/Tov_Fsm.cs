using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Chooses what a soldier or hero does.</summary>
public class Tov_Fsm : kFsm
{
    public const string MeetEnemyEvent = "MEET_ENEMY";
    public const string KilledEnemyEvent = "KILL_ENEMY";
    public const string WaitEvent = "WAIT";

    public override void Init()
    {
        base.Init();
        CreateStates();
    }

    /// <summary>A hero that casts its skill can't be brought out of it.</summary>
    public override void SetCurState(string state) => base.SetCurState(state);

    public virtual void CreateStates()
    {
    }
}
