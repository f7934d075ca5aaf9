using Stagecraft;

namespace Hollin.TovRPG;

// Lets groups of units begin to act. The squad is one of them.
public partial class Tov_SceneController
{
    /// <summary>Brings the squad onto the field. On a map without a formation in which it gathers, the squad sets off at once.</summary>
    public void StartPlay()
    {
        // This comes first, since a battle without a squad is lost at once, and only one that is running can be lost.
        bStart = true;
        Tov_Fsm[] squad = Machines(Squad.Group, $"{Squad.Group} is not found StartPlay");
        if (squad.Length == 0)
        {
            return;
        }

        foreach (Tov_Fsm machine in squad)
        {
            machine.SetCurState("Start");
        }

        // ClearField may have stopped the camera before this battle.
        Units.focusEnable = true;
        if (sceneMap?.startFomation == null)
        {
            RushStart();
        }
    }

    /// <summary>Lets the squad set off.</summary>
    public void RushStart()
    {
        Tov_Fsm[] machines = Machines(Squad.Group, $"{Squad.Group} is not found RushStart");
        foreach (Tov_Fsm machine in machines)
        {
            machine.SetCurState("move");
        }

        if (machines.Length > 0)
        {
            gameUI?.StartRush();
        }
    }

    /// <summary>Lets a group advance. If it isn't in play, the result is false, and the log gets the same error as in <see cref="StartPlay"/>.</summary>
    public bool March(string group)
    {
        SetState(group, "move", $"{group} is not found StartPlay");
        return activeSFsm.ContainsKey(group);
    }

    /// <summary>Lets a group begin to act.</summary>
    public void FSMPlay(string group) => SetState(group, "Idle", $"{group} is not found FSMPlay");

    private void SetState(string group, string state, string complaint)
    {
        foreach (Tov_Fsm machine in Machines(group, complaint))
        {
            machine.SetCurState(state);
        }
    }

    /// <summary>The state machines of the units in a group that still exist. If the group isn't in play, the log gets the complaint.</summary>
    private Tov_Fsm[] Machines(string group, string complaint)
    {
        if (activeSFsm.TryGetValue(group, out List<Tov_Fsm>? machines))
        {
            return [.. machines.Where(static machine => machine.Exists())];
        }

        Log.Error(complaint);
        return [];
    }

    /// <summary>Makes a group stand still. Reserved: nothing calls it.</summary>
    public void FSMWait(string group) => SetState(group, "Wait", $"{group} is not found FSMWait");
}
