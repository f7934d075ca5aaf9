namespace Hollin.TovRPG;

/// <summary>Factors that make a unit quicker or slower.</summary>
/// <param name="Speed">The factor on the walking speed.</param>
/// <param name="Agility">The factor on the seconds between two attacks, so a smaller one makes the unit attack more often.</param>
/// <param name="Animation">The factor on the speed of the animation.</param>
internal readonly record struct Pace(float Speed, float Agility, float Animation);

/// <summary>
/// The changes that make a unit quicker or slower for a while. Several may run at once and end in any order. After the last one the unit is as quick
/// as before the first.
/// </summary>
internal sealed class PaceChanges(Tov_Soldier soldier)
{
    /// <summary>Two numbers that differ by a smaller part than this differ only by rounding.</summary>
    private const float RoundingError = 0.001f;

    private readonly List<Pace> running = [];

    // The unit's numbers from before the first change.
    private float ownSpeed;
    private float ownAgility;

    /// <summary>A further factor on the speed of the animation; see <see cref="Hold"/>.</summary>
    private float hold = 1;

    public bool IsChanged => running.Count > 0;

    public bool IsSlowed => running.Exists(static pace => pace.Speed < 1);

    /// <summary>Changes the pace for some game seconds. It ends even if the unit that has caused it is gone.</summary>
    public void Change(float seconds, Pace pace)
    {
        Begin(pace);
        soldier.After(seconds, () => End(pace));
    }

    /// <summary>Begins a change that lasts until <see cref="End"/> is called with the same pace.</summary>
    public void Begin(Pace pace)
    {
        if (running.Count == 0)
        {
            ownSpeed = soldier.status.speed;
            ownAgility = soldier.status.agility;
        }

        running.Add(pace);
        soldier.status.speed *= pace.Speed;
        soldier.status.agility *= pace.Agility;
        Animate();
    }

    public void End(Pace pace)
    {
        running.Remove(pace);
        soldier.status.speed = Restored(soldier.status.speed / pace.Speed, ownSpeed);
        soldier.status.agility = Restored(soldier.status.agility / pace.Agility, ownAgility);
        Animate();
    }

    /// <summary>
    /// Slows or stops the animation, on top of all changes, until this is called with 1. Changes that begin or end meanwhile don't let it go on.
    /// </summary>
    public void Hold(float speed)
    {
        hold = speed;
        Animate();
    }

    /// <summary>Gives the animation the speed that follows from all changes.</summary>
    public void Animate() => soldier.anim.Speed = running.Aggregate(hold, static (speed, pace) => speed * pace.Animation);

    /// <summary>
    /// The number that is left when a change has ended. After the last change it is exactly the one from before the first, unless something else has changed
    /// it meanwhile.
    /// </summary>
    private float Restored(float value, float own)
    {
        bool isOwnAgain = running.Count == 0 && Math.Abs(value - own) < own * RoundingError;
        return isOwnAgain ? own : value;
    }
}
