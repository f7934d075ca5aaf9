using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The squad sets off.</summary>
public sealed class Tov_StartEvent : Tov_Event
{
    public override void Init() => targetName = "StartEvent";

    public override void DoEvent(int param) => Conductor.RushStart();
}

/// <summary>The ground runs out: its hindmost piece goes to the front.</summary>
public sealed class Tov_GroundEvent : Tov_Event
{
    public override void Init() => targetName = "Focus";

    public override void DoEvent(int param)
    {
        Log.Info($"GroundEvent {param}");
        Conductor.sceneMap?.background?.NextMapLoad(param);
    }
}

/// <summary>The end of the map, which counts as a victory.</summary>
public sealed class Tov_EndEvent : Tov_Event
{
    public override void Init() => targetName = "Focus";

    public override void DoEvent(int param)
    {
        Log.Info("EndEvent");
        Conductor.ReachEnd();
    }
}

/// <summary>Groups that begin to move, step by step; the first step brings the squad onto the field.</summary>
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

/// <summary>Groups that join the battle, step by step.</summary>
public sealed class Tov_LoadEvent : Tov_Event
{
    public List<Tov_LoadSquence> squence = [];

    /// <summary>The first step doesn't come by itself, and nobody is sent off.</summary>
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
