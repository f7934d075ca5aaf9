using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place of the map that sets off an event when the right object comes by.</summary>
public sealed class Tov_EventChecker : Component
{
    /// <summary>The width and the height of every such place in world units, whatever its template says.</summary>
    private static readonly Vector2 Reach = new(4, 6);

    /// <summary>The name of the event.</summary>
    public string eventName = "";

    /// <summary>A number for the event, whose meaning each event knows.</summary>
    public int param;

    /// <summary>The game seconds from the arrival of the object until the event. At all places of the game it is 0.</summary>
    public float delay;

    /// <summary>Whether the place sets off its event only once, as all places do.</summary>
    public bool checkOnce = true;

    public void Active(bool on) => Node.SetActive(on);

    protected override void OnStarted()
    {
        if (Get<BoxCollider>() is { } box)
        {
            box.Size = Reach;
        }
    }

    protected override void OnTouchEnter(Collider other)
    {
        string comer = other.Node.Name;
        if (delay == 0)
        {
            Fire(comer);
        }
        else
        {
            After(delay, () => Fire(comer));
        }
    }

    private void Fire(string comer)
    {
        if (Tov_EventManager.Instance.EventExcute(eventName, comer, param) && checkOnce)
        {
            Active(false);
        }
    }
}
