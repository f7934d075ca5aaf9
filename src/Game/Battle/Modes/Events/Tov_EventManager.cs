using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The events of a stage, by name. They are components of the same object. <see cref="EventExcute"/> lets one happen at once, <see cref="EventStart"/> lets it
/// wait for its moment by itself, and <see cref="CheckEvent"/> asks a boss's event in each frame whether its moment has come.
/// </summary>
public sealed class Tov_EventManager : kISingleton<Tov_EventManager>
{
    /// <summary>The names of the events with which the campaign brings the squad onto the field, and later the boss.</summary>
    public const string SquadEvent = "UnitMoveEvent", BossEvent = "BossEvent";

    [State]
    public Dictionary<string, Tov_Event> eventList = [];

    /// <summary>Collects the events of the stage and sets them up.</summary>
    public void Init()
    {
        eventList = [];
        foreach (Tov_Event stageEvent in Node.Components.OfType<Tov_Event>().Where(static e => e.Exists()).ToArray())
        {
            if (!eventList.TryAdd(stageEvent.eventName, stageEvent))
            {
                Log.Error($"The stage has two events '{stageEvent.eventName}'");
                continue;
            }

            stageEvent.isEnable = true;
            stageEvent.Init();
        }
    }

    /// <summary>Runs an event. Returns false if it is unknown or off, or if another object must set it off.</summary>
    /// <param name="eventName">The name of the event.</param>
    /// <param name="targetName">The object that sets it off. Null counts as the right one.</param>
    /// <param name="param">A number whose meaning each event knows.</param>
    public bool EventExcute(string eventName, string? targetName, int param)
    {
        if (eventList.Count == 0)
        {
            // The conductor usually sets the events up. A scene without its set-up gets them here.
            Init();
        }

        if (!eventList.TryGetValue(eventName, out Tov_Event? stageEvent) || !stageEvent.isEnable)
        {
            return false;
        }

        bool waitsForAnother = targetName != null && targetName != stageEvent.targetName;
        if (waitsForAnother)
        {
            return false;
        }

        stageEvent.DoEvent(param);
        return true;
    }

    /// <summary>Lets an event begin to watch for its moment by itself. Nothing happens if the stage doesn't have it.</summary>
    public void EventStart(string eventName) => eventList.GetValueOrDefault(eventName)?.EventStart();

    /// <summary>Runs a <see cref="Tov_BossEvent"/> if its moment has come. The rules of a mode call it in each frame.</summary>
    public void CheckEvent(string eventName)
    {
        if (eventList.GetValueOrDefault(eventName)?.CheckCondition() == true)
        {
            EventExcute(eventName, Tov_BossEvent.Target, param: 0);
        }
    }

    /// <summary>An event by its name, or null if the stage doesn't have it.</summary>
    public Tov_Event? GetEvent(string eventName) => eventList.GetValueOrDefault(eventName);

    /// <summary>Prevents an event from now on.</summary>
    public void EventDisable(string eventName)
    {
        if (eventList.TryGetValue(eventName, out Tov_Event? stageEvent))
        {
            stageEvent.isEnable = false;
        }
    }

    /// <summary>Makes all events ready to happen once more. Reserved: nothing calls it.</summary>
    public void EventReset()
    {
        foreach (Tov_Event stageEvent in eventList.Values)
        {
            stageEvent.isEnable = true;
            stageEvent.EventReset();
        }
    }
}
