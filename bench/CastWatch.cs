using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>An attack skill that a hero has cast.</summary>
/// <param name="Hero">The hero's id.</param>
/// <param name="Side">The hero's side.</param>
/// <param name="Landed">Whether the skill has struck anybody.</param>
internal readonly record struct Cast(int Hero, Tov_SideLayer Side, bool Landed);

/// <summary>
/// Notes which attack skills strike somebody. A skill is judged at the hero's next cast, since the units that it has called may strike until then.
/// </summary>
internal sealed class CastWatch
{
    /// <summary>
    /// The last seconds of a battle. A skill that was cast in them isn't judged, since it may not have had the time to strike. Those that have struck don't
    /// count either, or the part of the skills that strike would come out too high.
    /// </summary>
    private const float LastSeconds = 3;

    /// <summary>The last attack skill of each hero that isn't judged yet, with the time of its cast.</summary>
    private readonly Dictionary<Tov_Soldier_Hero, (Tov_ActiveSkill Skill, float Time)> lastCasts = [];

    /// <summary>The heroes who are casting. What they cast is noted already.</summary>
    private readonly HashSet<Tov_Soldier_Hero> casting = [];
    private readonly List<Cast> casts = [];

    /// <summary>Notes the casts that have begun. Call it after every frame of the fight.</summary>
    public void Check()
    {
        Check(Tov_SideLayer.Player);
        Check(Tov_SideLayer.Enemy);
    }

    /// <summary>Judges the last casts and gives all that were judged. Call it when the battle is over.</summary>
    public IReadOnlyList<Cast> End()
    {
        foreach ((Tov_Soldier_Hero hero, (_, float time)) in lastCasts.ToArray())
        {
            if (Stage.Current.Clock.Time - time > LastSeconds)
            {
                Judge(hero);
            }
        }

        return casts;
    }

    private void Check(Tov_SideLayer side)
    {
        foreach (Tov_Soldier_Hero hero in Tov_UnitManager.Instance.GetUnits(side, Tov_UnitType.HERO).OfType<Tov_Soldier_Hero>())
        {
            if (!hero.castSkill)
            {
                casting.Remove(hero);
                continue;
            }

            bool hasJustBegun = casting.Add(hero);
            if (hasJustBegun && hero.skillMan?.ActiveSkill() is { } skill && skill.targetSide != side)
            {
                Judge(hero);

                // The skill itself forgets the hits of the last cast only after the cut-in. If the battle ends before that, they mustn't count for this cast.
                skill.landed = 0;
                lastCasts[hero] = (skill, Stage.Current.Clock.Time);
            }
        }
    }

    /// <summary>Counts the hero's last cast, if there was one.</summary>
    private void Judge(Tov_Soldier_Hero hero)
    {
        if (lastCasts.Remove(hero, out var cast))
        {
            casts.Add(new Cast(hero.unit.id, hero.sideLayer, cast.Skill.landed > 0));
        }
    }
}
