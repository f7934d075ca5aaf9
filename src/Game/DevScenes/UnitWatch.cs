namespace Hollin.TovRPG;

/// <summary>
/// Checks three rules in every frame of a battle: a unit has its own numbers again when all effects on it have ended, nobody stays in a reaction to a hit for
/// long, and whoever can act does so. A row of skills may keep a boss in the air for many seconds, but each hit in it begins a new reaction.
/// <para>Tests and benches use it. It stands here because it reads what only this project sees.</para>
/// </summary>
/// <param name="report">Gets a line for each broken rule.</param>
public sealed class UnitWatch(Action<string> report)
{
    /// <summary>The longest reaction to a hit that is right, in game seconds.</summary>
    private const float LongestReaction = 2.5f;

    /// <summary>The longest time for which a unit may stand about, in game seconds. A boss waits nearly as long for its landing.</summary>
    private const float LongestRest = 3;

    private const float Tolerance = 0.001f;

    /// <summary>
    /// The numbers that are compared. Health is left out, since it is meant to change, and evasion, since a passive skill raises it for a while without changing
    /// the unit's pace.
    /// </summary>
    private static readonly (string Name, Func<Tov_UnitStatus, float> Of)[] Numbers =
    [
        ("attack", static status => status.attack),
        ("defence", static status => status.defence),
        ("attack interval", static status => status.agility),
        ("speed", static status => status.speed),
        ("critical chance", static status => status.criticalChance),
    ];

    private readonly Dictionary<Tov_Soldier, Watched> watched = [];

    public void Check()
    {
        Tov_UnitManager manager = Tov_UnitManager.Instance;
        Tov_Soldier[] units = [.. manager.GetUnits(Tov_SideLayer.Player), .. manager.GetUnits(Tov_SideLayer.Enemy)];
        AuraSpecial[] auras = [.. units.OfType<AuraSpecial>().Where(static aura => !aura.isDead)];
        foreach (Tov_Soldier unit in units.Where(static unit => !unit.isDead))
        {
            if (!watched.TryGetValue(unit, out Watched? known))
            {
                known = new Watched();
                watched.Add(unit, known);
            }

            CheckReaction(unit, known);
            CheckRest(unit, known);

            // A skill that changes a unit's numbers for a while always changes its pace too. Auras are the work of drummers and flag bearers.
            bool isUnderEffect = unit.conditionManager.Pace.IsChanged || auras.Any(aura => aura.Reaches(unit));
            if (!isUnderEffect)
            {
                CheckNumbers(unit, known.Own ??= unit.status.Clone());
            }
        }
    }

    private void CheckReaction(Tov_Soldier unit, Watched known)
    {
        float began = 0;
        if (unit.sfsm.curStateName == "Hit")
        {
            began = unit.sfsm.curState!.actions.OfType<Tov_Action_HitMotion>().Single().Began;
        }

        if (began != known.Began)
        {
            known.Began = began;
            known.Reacting = 0;
        }
        else if (began != 0 && !unit.sfsm.Pause)
        {
            known.Reacting += unit.Stage.Clock.Delta;
        }

        if (known.Reacting > LongestReaction)
        {
            report($"Unit {unit.unit.id} doesn't recover from a hit.");
        }
    }

    /// <summary>Looks whether the unit stands still, or lies there as if it were dead, though the fight goes on and nothing holds it.</summary>
    private void CheckRest(Tov_Soldier unit, Watched known)
    {
        bool isHeld = unit.conditionManager.IsStiff() || unit.sfsm.Pause || Tov_SceneController.Instance is not { bStart: true };
        bool rests = unit.sfsm.curStateName == "Wait" || !unit.anim.IsOn || unit.anim.GetFlag("die");
        known.Resting = rests && !isHeld ? known.Resting + unit.Stage.Clock.Delta : 0;
        if (known.Resting > LongestRest)
        {
            report($"Unit {unit.unit.id} doesn't act, though nothing holds it.");
        }
    }

    private void CheckNumbers(Tov_Soldier unit, Tov_UnitStatus own)
    {
        foreach ((string name, Func<Tov_UnitStatus, float> of) in Numbers)
        {
            if (Math.Abs(of(unit.status) - of(own)) > Tolerance * Math.Max(1, of(own)))
            {
                report($"Unit {unit.unit.id} doesn't get its own {name} back.");
            }
        }
    }

    private sealed class Watched
    {
        /// <summary>The unit's own numbers, as they were when it was first seen without any effect.</summary>
        public Tov_UnitStatus? Own { get; set; }

        /// <summary>The time at which the unit's latest reaction began; 0 for none.</summary>
        public float Began { get; set; }

        /// <summary>The seconds for which the reaction has lasted, without those in which a hero's skill held everybody else.</summary>
        public float Reacting { get; set; }

        /// <summary>The seconds for which the unit has stood about without a reason.</summary>
        public float Resting { get; set; }
    }
}
