using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Places weapons on the field, which bring the skill's effects by themselves. They come in one of three ways, which the template chooses:
/// <list type="bullet">
/// <item>With a <see cref="summonCount"/> of 0 they appear anywhere, for as long as <see cref="skillTime"/> says.</item>
/// <item>With <see cref="summonPoint"/> and any higher count, one stands on each point of the template.</item>
/// <item>Without points, that many run in from the edge of the field.</item>
/// </list>
/// </summary>
public sealed class Tov_ActiveSkill_Summon : Tov_ActiveSkill
{
    /// <summary>The seconds before the first weapon.</summary>
    private const float Opening = 0.2f;

    /// <summary>The seconds between two weapons that stand on points, and until each of them is ready.</summary>
    private const float PointPause = 0.1f;

    /// <summary>The distance beyond the field's end from which runners come, in world units.</summary>
    private const float BeyondEdge = 2;

    /// <summary>The template of the weapon, a <see cref="Tov_Summon"/>.</summary>
    public Node summonObject;

    /// <summary>The number of weapons that run in from the edge. With points it only has to be above 0.</summary>
    public int summonCount;

    /// <summary>The seconds between two weapons that come in from the edge or appear anywhere.</summary>
    public float attackSpeed = 0.5f;

    /// <summary>Whether the weapons stand on the children of the object "Point", one on each.</summary>
    public bool summonPoint;

    /// <summary>The seconds for which a weapon stays that doesn't go by itself: see <see cref="Tov_Summon.timer"/>.</summary>
    public float summonTime;

    /// <summary>The seconds for which weapons appear anywhere, or 0 for as long as the hero casts.</summary>
    public float skillTime;

    /// <summary>
    /// Whether the weapons that appear anywhere have stopped coming. All casts share it. If the player replays the skill in the collection before they have,
    /// the weapons of both casts stop together, when the time of the first one is over.
    /// </summary>
    [State]
    public bool skillEnd;

    public override void Apply()
    {
        base.Apply();
        skillEnd = false;
        StartRoutine(Summon());
    }

    /// <summary>Shows nothing, since nobody is hit when the hero begins to summon. Each weapon shows its own hits.</summary>
    public override void SkillStrike(int index)
    {
    }

    public override void SkillEnd()
    {
        base.SkillEnd();
        if (skillTime == 0)
        {
            skillEnd = true;
        }
    }

    /// <summary>Gives a weapon all that it needs, and lets it come.</summary>
    public void SetSummon(Tov_Summon summon)
    {
        summon.targetLayer = targetSide;
        summon.skillEffect = IsPreview ? [] : [.. activeEffect];
        if (targetSide == Tov_SideLayer.Player)
        {
            // An enemy's weapon looks to the left.
            summon.Node.LocalRotation += new Vector3(0, 180, 0);
        }

        summon.timer = summonTime;
        summon.skillBounds = skillBouns;
        summon.SummonIn();
    }

    private IEnumerator<Wait> Summon()
    {
        yield return Wait.Seconds(Opening);
        if (!IsPreview)
        {
            skillBouns = Conductor.GetGroundBouns();
        }

        if (summonCount == 0)
        {
            StartRoutine(Anywhere());
        }
        else
        {
            StartRoutine(summonPoint ? OnPoints() : FromEdge());
        }
    }

    private IEnumerator<Wait> Anywhere()
    {
        float began = Stage.Clock.Time;
        while (!skillEnd)
        {
            Place(new Vector2(Chance.Between(skillBouns.Min.X, skillBouns.Max.X), SomeHeight()));
            yield return Wait.Seconds(attackSpeed);
            if (skillTime > 0 && Stage.Clock.Time - began > skillTime)
            {
                skillEnd = true;
            }
        }
    }

    private IEnumerator<Wait> OnPoints()
    {
        if (Node.Find("Point") is not { } points)
        {
            Log.Error($"Skill {id} has no points for its summons");
            yield break;
        }

        // The points move with the hero, who may stand at any height. But their own heights are meant to be those of the field.
        points.Position = points.Position with { Y = 0 };
        foreach (Node point in points.Children.ToArray())
        {
            Tov_Summon? summon = Place(point.Position);
            yield return Wait.Seconds(PointPause);
            if (summon.Exists())
            {
                summon.Ready();
            }
        }
    }

    private IEnumerator<Wait> FromEdge()
    {
        bool toRight = targetSide == Tov_SideLayer.Enemy;
        float x = toRight ? skillBouns.Min.X - BeyondEdge : skillBouns.Max.X + BeyondEdge;
        for (int i = 0; i < summonCount; i++)
        {
            Place(new Vector2(x, SomeHeight()), toRight ? Tov_SideLayer.Player : Tov_SideLayer.Enemy);
            yield return Wait.Seconds(attackSpeed);
        }
    }

    /// <summary>Any height of the field.</summary>
    private float SomeHeight() => Chance.Between(skillBouns.Min.Y, skillBouns.Max.Y);

    /// <summary>Places a weapon, and returns null if the template isn't one.</summary>
    /// <param name="at">The place in the world.</param>
    /// <param name="runnerSide">The hero's side, if the weapon runs in from the edge and so belongs to it. For all others it is null.</param>
    private Tov_Summon? Place(Vector2 at, Tov_SideLayer? runnerSide = null)
    {
        Node weapon = Stage.Copy(summonObject, before: copy => copy.LocalPosition = at);
        if (runnerSide != null)
        {
            weapon.Layer = (int)runnerSide;
        }

        if (IsPreview)
        {
            ShowInMenu(weapon);
        }
        else if (runnerSide == Tov_SideLayer.Enemy)
        {
            // An enemy's runners disappear together with the enemy. Those of the player's heroes run on.
            weapon.Parent = Node;
        }

        if (weapon.Get<Tov_Summon>() is not { } summon)
        {
            Log.Error($"Skill {id} summons {weapon.Name}, which is no summon");
            weapon.Destroy();
            return null;
        }

        SetSummon(summon);
        return summon;
    }
}
