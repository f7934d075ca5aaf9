using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets the hero rage: it walks and strikes faster for a while. A second rage makes the first one longer, but not stronger.</summary>
public abstract class Rage(Tov_PassiveCheckType trigger) : TriggeredPassive(trigger, "passive_rage_unit")
{
    private static readonly Pace Quick = new(Speed: 1.5f, Agility: 0.5f, Animation: 2);

    /// <summary>The number of rages that aren't over yet.</summary>
    private int running;

    protected IEnumerator<Wait> RageFor(float seconds)
    {
        active = true;
        running++;
        if (running == 1)
        {
            Conditions.Pace.Begin(Quick);
        }

        Node? effect = CopyEffect();
        yield return Wait.Seconds(seconds);
        effect?.Destroy();
        running--;
        if (running == 0)
        {
            Conditions.Pace.End(Quick);
            active = false;
        }
    }
}
