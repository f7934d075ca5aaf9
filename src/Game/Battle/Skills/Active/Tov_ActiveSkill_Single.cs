using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Strikes everybody in an area in front of the hero, and not only a single unit. Each blow has an area of its own.
/// </summary>
public sealed class Tov_ActiveSkill_Single : Tov_ActiveSkill
{
    /// <summary>
    /// How deep inside a blow's area a unit must stand for <see cref="FindsTarget"/>, in world units. It may still move a little before everybody stands still
    /// for the cast.
    /// </summary>
    private const float Margin = 0.2f;

    /// <summary>
    /// The game seconds from the beginning of a cast within which every hero's first blow falls. It comes right after the cut-in.
    /// </summary>
    private const float FirstBlow = Tov_InGameUIManager.CutInTime + 0.15f;

    /// <summary>The number of strikes. Only the parade of skills for developers uses it.</summary>
    public int strikeCount;

    /// <summary>The effects of each strike.</summary>
    public List<SkillEffectList> effectList = [];

    /// <summary>The distance from the hero at which each strike's area begins, in world units. Below 0 it begins behind the hero.</summary>
    public float[] rangeStart = [];

    /// <summary>The length of each strike's area, in world units.</summary>
    public float[] range = [];

    /// <summary>The last strike, counted from 0.</summary>
    [State]
    public int strikeIndex;

    /// <summary>
    /// Whether the skill would strike somebody with its first blow or with most of them. Further off, it is worth waiting until they come nearer. Whoever is about
    /// to be blown away by a friend's skill would be gone before the blow falls.
    /// </summary>
    public override bool FindsTarget()
    {
        if (range.Length == 0 || rangeStart.Length == 0)
        {
            // The template is damaged. The strike will log that, so the hero mustn't wait for ever.
            return true;
        }

        // It is asked in every frame, so it goes without a list of its own.
        IReadOnlyList<Tov_Soldier> units = Units.Roster(targetSide).Units;
        for (int i = 0; i < units.Count; i++)
        {
            Tov_Soldier unit = units[i];
            if (unit.CanBeFought && StrikesWell(unit) && !Units.IsWaveComingTo(unit, FirstBlow))
            {
                return true;
            }
        }

        return false;
    }

    public override void SkillStrike(int index)
    {
        strikeIndex = index;
        CheckStrike();
        base.SkillStrike(index);
    }

    /// <summary>Finds the units in the strike's area, and strikes them.</summary>
    public void CheckStrike()
    {
        targetSoldier.Clear();
        if (strikeIndex >= rangeStart.Length || strikeIndex >= range.Length)
        {
            Log.Error($"Skill {id} has no strike {strikeIndex}");
            return;
        }

        foreach (Tov_Soldier unit in Units.GetUnits(targetSide))
        {
            if (IsInArea(unit.Node.Position.X, strikeIndex, margin: 0))
            {
                targetSoldier.Add(unit);
            }
        }

        if (strikeIndex < effectList.Count)
        {
            Array.ForEach(effectList[strikeIndex].effectType, EffectEvent);
        }
    }

    public override void EffectEvent(Tov_SkillEffectType type)
    {
        if (Effects.FirstOrDefault(effect => effect.effecttype == type) is not { } effect)
        {
            return;
        }

        effect.valueIndex = strikeIndex;

        // The list is copied, because a hit may kill a unit, and its death may change the list.
        foreach (Tov_Soldier target in targetSoldier.ToArray())
        {
            if (target.Exists())
            {
                StartRoutine(effect.EffectApply(target));
            }
        }
    }

    private bool StrikesWell(Tov_Soldier unit)
    {
        int blows = Math.Min(range.Length, rangeStart.Length);
        int hits = 0;
        for (int strike = 0; strike < blows; strike++)
        {
            hits += StaysInArea(unit, strike) ? 1 : 0;
        }

        return hits * 2 > blows || StaysInArea(unit, strike: 0);
    }

    /// <summary>
    /// Whether a unit will still be in the area of a strike when that falls. During a cast nobody walks, but a unit that was pushed just before still slides.
    /// Then the area must also have the place where it will come to rest.
    /// </summary>
    private bool StaysInArea(Tov_Soldier unit, int strike) =>
        IsInArea(unit.Node.Position.X, strike, Margin) && IsInArea(unit.PlaceAfterPush.X, strike, Margin);

    /// <summary>Whether a place on the x-axis lies in the area of a strike, and at least the margin away from both its ends.</summary>
    private bool IsInArea(float place, int strike, float margin)
    {
        float ahead = (place - Node.Position.X) * Math.Sign(Node.Right.X);
        float nearEnd = rangeStart[strike];
        float farEnd = nearEnd + range[strike];
        return ahead > nearEnd + margin && ahead < farEnd - margin;
    }

    /// <summary>The effects of one strike.</summary>
    [Record]
    public sealed class SkillEffectList
    {
        public Tov_SkillEffectType[] effectType = [];
    }
}
