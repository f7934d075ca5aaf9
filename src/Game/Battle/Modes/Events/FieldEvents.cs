using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets the squad set off.</summary>
public sealed class Tov_StartEvent : Tov_Event
{
    public override void Init() => targetName = "StartEvent";

    public override void DoEvent(int param) => Conductor.RushStart();
}

/// <summary>Moves the last piece of the ground to the front when the army comes to the end of the first one.</summary>
public sealed class Tov_GroundEvent : Tov_Event
{
    public override void Init() => targetName = "Focus";

    public override void DoEvent(int param)
    {
        Log.Info($"GroundEvent {param}");
        Conductor.sceneMap?.background?.NextMapLoad(param);
    }
}

/// <summary>Ends the battle with a victory at the end of the map.</summary>
public sealed class Tov_EndEvent : Tov_Event
{
    public override void Init() => targetName = "Focus";

    public override void DoEvent(int param)
    {
        Log.Info("EndEvent");
        Conductor.ReachEnd();
    }
}

/// <summary>Lets groups begin to move, step by step. The first step brings the squad onto the field.</summary>
public sealed class Tov_UnitMoveEvent : Tov_Event
{
    public List<Tov_LoadSquence> squence = [];

    [State]
    public int index;

    public override void Init()
    {
        targetName = "Focus";
        index = 0;
    }

    public override void DoEvent(int param)
    {
        if (index >= squence.Count)
        {
            return;
        }

        foreach (Node group in squence[index].groups)
        {
            if (index == 0)
            {
                Conductor.StartPlay();
            }
            else
            {
                Units.PlayFsm(group.Name);
            }
        }

        index++;
    }

    public override void EventReset() => index = 0;
}

/// <summary>Lets groups join the battle, step by step.</summary>
public sealed class Tov_LoadEvent : Tov_Event
{
    public List<Tov_LoadSquence> squence = [];

    /// <summary>Whether the first step waits for a call. The groups then only come into play and don't act yet.</summary>
    public bool disableInitLoad;

    [State]
    public int index;

    public override void Init()
    {
        targetName = "Focus";
        index = 0;
        if (!disableInitLoad)
        {
            LoadStep();
        }
    }

    public override void DoEvent(int param)
    {
        Log.Info("Load Event");
        if (index < squence.Count)
        {
            Tov_SoundManager.Play(SoundId.NextWave);
        }

        LoadStep();
    }

    public override void EventReset()
    {
        index = 0;
        LoadStep();
        foreach (Node trigger in Node.Children)
        {
            trigger.SetActive(true);
        }
    }

    private void LoadStep()
    {
        if (index >= squence.Count)
        {
            return;
        }

        foreach (Node group in squence[index].groups)
        {
            Units.SetActiveUnit(group.Name);
            if (index != 0 && !disableInitLoad)
            {
                Conductor.FSMPlay(group.Name);
            }
        }

        index++;
    }
}
