using Stagecraft;

namespace Hollin.TovRPG;

// The object with the name targetName sets an event off when it comes to one of the event's places.

/// <summary>Lets the squad set off.</summary>
public sealed class Tov_StartEvent : Tov_Event
{
    /// <summary>The squad's leader carries the object with this name.</summary>
    public override void Init() => targetName = "StartEvent";

    public override void DoEvent(int param) => Conductor.RushStart();
}

/// <summary>Lets the ground go on when the army comes to one of its ends: the piece at the other end moves there. Reserved: no map has such an event.</summary>
public sealed class Tov_GroundEvent : Tov_Event
{
    public override void Init() => targetName = ArmyFront;

    /// <param name="param">The end to which the army has come: 1 is the left one, 2 the right one.</param>
    public override void DoEvent(int param)
    {
        Log.Info($"GroundEvent {param}");
        Conductor.sceneMap?.background?.NextMapLoad(param);
    }
}

/// <summary>Ends the battle with a victory at the end of the map. Reserved: no map has such an event.</summary>
public sealed class Tov_EndEvent : Tov_Event
{
    public override void Init() => targetName = ArmyFront;

    public override void DoEvent(int param)
    {
        Log.Info("EndEvent");
        Conductor.ReachEnd();
    }
}

/// <summary>Lets groups begin to move, step by step. The first step brings the squad onto the field, and no map has another one.</summary>
public sealed class Tov_UnitMoveEvent : Tov_Event
{
    /// <summary>The steps. The first one has only the squad.</summary>
    public List<Tov_LoadSquence> squence = [];

    /// <summary>The next step, counted from 0.</summary>
    [State]
    public int index;

    public override void Init()
    {
        targetName = ArmyFront;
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

    // Reserved, like every event's EventReset.
    public override void EventReset() => index = 0;
}

/// <summary>Lets groups join the battle, step by step.</summary>
public sealed class Tov_LoadEvent : Tov_Event
{
    /// <summary>The steps: first the squad, and then the waves of the stage.</summary>
    public List<Tov_LoadSquence> squence = [];

    /// <summary>
    /// Whether something else directs the steps. Then the first one isn't loaded at the start of the battle, and no step lets its groups act. Reserved: nothing
    /// sets it.
    /// </summary>
    public bool disableInitLoad;

    /// <summary>The next step, counted from 0.</summary>
    [State]
    public int index;

    public override void Init()
    {
        targetName = ArmyFront;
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

    // Reserved, like every event's EventReset.
    public override void EventReset()
    {
        index = 0;
        LoadStep();

        // Places that set off a wave disappear when they have done so.
        foreach (Node trigger in Node.Children)
        {
            trigger.SetActive(true);
        }
    }

    /// <summary>Brings the groups of the next step into play, if there is one.</summary>
    private void LoadStep()
    {
        if (index >= squence.Count)
        {
            return;
        }

        foreach (Node group in squence[index].groups)
        {
            Units.SetActiveUnit(group.Name);

            // The first step has the squad, which a Tov_UnitMoveEvent brings onto the field.
            if (index != 0 && !disableInitLoad)
            {
                Conductor.FSMPlay(group.Name);
            }
        }

        index++;
    }
}
