using System.Diagnostics.CodeAnalysis;

namespace Stagecraft;

/// <summary>Plays the clips of an object and what hangs below it, by states and parameters.</summary>
public sealed class Animator : Component
{
    /// <summary>The most transitions that a frame follows before the clip plays, and the most after that, since they may lead in a circle.</summary>
    private const int MostStatesInFrame = 8;

    /// <summary>
    /// The seconds after which the time of a clip that repeats itself begins again. It would become too coarse otherwise: after a week, a frame more would no
    /// longer change it, and the clip would stand still.
    /// </summary>
    private const float LongestTime = 60 * 60;

    private readonly Dictionary<string, int> parameters = [];
    private readonly HashSet<string> triggers = [];
    private readonly Dictionary<string, float> stateSpeeds = [];
    private AnimationGraph? boundGraph;
    private AnimationPose? pose;
    private AnimationState? state;

    /// <summary>The speed of the state that plays, without that of the animator.</summary>
    private float stateSpeed;

    /// <summary>Counts the states that have begun, so that the animator notices when an event's listener has begun another one.</summary>
    private int stateNumber;

    /// <summary>Whether the events at the very beginning of the clip are still to be raised.</summary>
    private bool atStart;

    [Field]
    public AnimationGraph? Graph { get; set; }

    [Field]
    public float Speed { get; set; } = 1;

    /// <summary>The name of the state that plays.</summary>
    public string State => state?.Name ?? "";

    /// <summary>The place in the clip, in seconds. If the clip repeats itself, it grows beyond the clip's length.</summary>
    public float StateTime { get; private set; }

    /// <summary>The place in the clip as a part of its length. If the clip repeats itself, it grows beyond 1.</summary>
    public float StatePart => state == null ? 0 : StateTime / state.Clip.Length;

    public float StateLength => state?.Clip.Length ?? 0;

    public bool IsInState(string name) => state?.Name == name;

    public void SetFlag(string name, bool value) => parameters[name] = value ? 1 : 0;

    public bool GetFlag(string name) => GetNumber(name) != 0;

    public void SetNumber(string name, int value) => parameters[name] = value;

    public int GetNumber(string name) => parameters.GetValueOrDefault(name);

    /// <summary>Sets a flag, which the first transition that asks for it takes back.</summary>
    public void SetTrigger(string name)
    {
        parameters[name] = 1;
        triggers.Add(name);
    }

    /// <summary>Makes a state play faster or slower from the next time on that it begins.</summary>
    public void SetStateSpeed(string name, float factor) => stateSpeeds[name] = factor;

    /// <summary>Plays a state from a part (0 to 1) of its length. A hidden object forgets this, since it begins with the first state when it shows.</summary>
    public void Play(string name, float from = 0)
    {
        if (Bind() && boundGraph!.State(name) is { } found)
        {
            Enter(found, blend: 0, from);
            pose!.Apply(found.Clip, StateTime);
        }
        else
        {
            Log.Warn($"{Node.Path} has no animation state '{name}'.");
        }
    }

    /// <summary>Length of a clip in seconds, 0 if there is none of that name.</summary>
    public float ClipLength(string clip) => Graph?.Clips.GetValueOrDefault(clip)?.Length ?? 0;

    /// <summary>Begins with the first state, also when the object is shown again.</summary>
    protected internal override void OnEnabled()
    {
        if (Bind())
        {
            Enter(boundGraph!.States[0], blend: 0);
            pose!.Apply(state.Clip, 0);
        }
    }

    /// <summary>Forgets all flags and numbers, and puts everything back to where it was before any clip.</summary>
    protected internal override void OnDisabled()
    {
        parameters.Clear();
        triggers.Clear();
        state = null;
        pose?.PutBack();
    }

    internal override void OnAnimate()
    {
        if (!Bind())
        {
            return;
        }

        if (state == null)
        {
            // The graph was set or changed after the animator had begun to work.
            Enter(boundGraph!.States[0], blend: 0);
        }

        float left = Stage.Clock.Delta * Speed;
        pose!.Fade(left);

        // First come the transitions that wait for no clip's end.
        bool hasMoved = true;
        for (int i = 0; i < MostStatesInFrame && hasMoved; i++)
        {
            hasMoved = Follow(atEnd: false);
        }

        // Then the clip plays. If it ends within the frame, the next state gets the time that is left.
        for (int i = 0; i < MostStatesInFrame; i++)
        {
            int number = stateNumber;
            bool hasEnded = Advance(ref left);
            if (state == null)
            {
                // A listener has hidden the object.
                return;
            }

            if (number != stateNumber)
            {
                // A listener plays something else. Its first events are raised in this frame, and it moves on in the next one.
                left = 0;
            }
            else if (!hasEnded || !Follow(atEnd: true))
            {
                break;
            }
        }

        pose.Apply(state.Clip, StateTime);
    }

    /// <summary>Makes the pose for the present graph. Returns false if there is nothing to play.</summary>
    private bool Bind()
    {
        if (Graph == null || Graph.States.Length == 0)
        {
            return false;
        }

        if (boundGraph != Graph)
        {
            boundGraph = Graph;
            pose = new AnimationPose(Node, Graph);
            state = null;
        }

        return true;
    }

    /// <summary>Begins a state at a part (0 to 1) of its length.</summary>
    [MemberNotNull(nameof(state))]
    private void Enter(AnimationState next, float blend, float from = 0)
    {
        pose!.Begin(next.Clip, blend);
        state = next;
        stateSpeed = next.Speed * stateSpeeds.GetValueOrDefault(next.Name, 1);
        stateNumber++;
        StateTime = from * next.Clip.Length;
        atStart = from == 0;
    }

    /// <summary>Takes the first transition that fits, and returns whether there was one.</summary>
    private bool Follow(bool atEnd)
    {
        foreach (AnimationTransition transition in boundGraph!.Transitions)
        {
            if (transition.AtEnd != atEnd || !BeginsHere(transition) || !Holds(transition.When))
            {
                continue;
            }

            foreach (AnimationCondition condition in transition.When)
            {
                if (triggers.Remove(condition.Parameter))
                {
                    parameters[condition.Parameter] = 0;
                }
            }

            Enter(transition.To, transition.Blend);
            return true;
        }

        return false;
    }

    /// <summary>Whether a transition begins in the present state. One that names no state begins in all but the one to which it leads.</summary>
    private bool BeginsHere(AnimationTransition transition) => transition.From == null ? transition.To != state : IsInState(transition.From);

    private bool Holds(AnimationCondition[] conditions)
    {
        foreach (AnimationCondition condition in conditions)
        {
            bool isEqual = GetNumber(condition.Parameter) == condition.Value;
            if (isEqual != condition.Equal)
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Moves the time on and raises the events on the way. Returns whether the clip has ended. One that repeats itself never does.</summary>
    /// <param name="seconds">The time that may pass. What the clip doesn't need is left.</param>
    private bool Advance(ref float seconds)
    {
        Clip clip = state!.Clip;
        if (clip.Loops && StateTime > LongestTime)
        {
            // The first round stays behind it, as the time tells that the clip was played to its end.
            StateTime = clip.Length + (StateTime % clip.Length);
        }

        float from = StateTime;
        float to = from + (seconds * stateSpeed);
        bool hasEnded = !clip.Loops && to >= clip.Length;
        seconds = 0;
        if (hasEnded)
        {
            seconds = stateSpeed > 0 ? (to - clip.Length) / stateSpeed : 0;
            to = clip.Length;
        }

        StateTime = to;
        bool includeStart = atStart;
        atStart = false;
        if (clip.Events.Length > 0 && (to > from || includeStart))
        {
            RaiseBetween(clip, from, to, includeStart);
        }

        return hasEnded;
    }

    /// <summary>Raises the events between two times. The time of a clip that repeats itself runs on, so its events come again with each lap.</summary>
    private void RaiseBetween(Clip clip, float from, float to, bool includeStart)
    {
        int number = stateNumber;
        int firstLap = clip.Loops ? (int)(from / clip.Length) : 0;
        int lastLap = clip.Loops ? (int)(to / clip.Length) : 0;
        for (int lap = firstLap; lap <= lastLap; lap++)
        {
            foreach (ClipEvent e in clip.Events)
            {
                float time = (lap * clip.Length) + e.Time;
                bool isAfterStart = time > from || (includeStart && time == from);
                if (!isAfterStart || time > to)
                {
                    continue;
                }

                Node.Send(e.Method, e.Argument);
                if (number != stateNumber || !IsEnabled)
                {
                    // The listener plays something else or has hidden the object, so the rest of this clip no longer counts.
                    return;
                }
            }
        }
    }
}
