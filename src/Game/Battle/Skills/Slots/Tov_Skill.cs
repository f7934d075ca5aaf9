using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The base of all skills. The object lies below the hero who has the skill.</summary>
public class Tov_Skill : Component
{
    public Tov_SkillType type;

    /// <summary>
    /// The side on which the skill acts. In a template "Player" means the owner's side and anything else the other one, which <see
    /// cref="Tov_SkillManager.LoadSkill"/> turns into the real side.
    /// </summary>
    public Tov_SideLayer targetSide;

    public int id;

    /// <summary>The key of the name's text.</summary>
    public string skillName = "";

    /// <summary>The key of the text that says what the skill does. Reserved: screens take it from the table.</summary>
    public string explain = "";

    /// <summary>The values for each level. Their meaning depends on the skill's class: a chance, for example, or a number of seconds.</summary>
    public float[] skillValue = [];

    [State]
    public Tov_Soldier soldier = null!;

    /// <summary>The skill's level, counted from 0. It is the hero's grade, and 0 for skills that equipment adds.</summary>
    [State]
    public int skillLevel;

    /// <summary>The units on which the skill acts, in those skills that choose some.</summary>
    [State]
    public List<Tov_Soldier> targetSoldier = [];

    /// <summary>The skill's value at its level.</summary>
    public float Value => AtLevel(skillValue, skillLevel);

    protected static Tov_SceneController Conductor => Tov_SceneController.Instance;

    protected static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <summary>The value for a level. The last entry counts for all higher levels too.</summary>
    public static float AtLevel(float[] values, int level) => values.Length == 0 ? 0 : values[Math.Clamp(level, 0, values.Length - 1)];

    /// <summary>Lets the skill act. Most skills do it in <see cref="SkillEffect"/>, whose first step runs at once.</summary>
    public virtual void Apply() => StartRoutine(SkillEffect());

    /// <summary>Sets the skill up once its owner, side and level are known.</summary>
    public virtual void Init() => targetSoldier = [];

    public virtual void SetTargetSoldier(Tov_Soldier[] soldiers)
    {
        targetSoldier.Clear();
        targetSoldier.AddRange(soldiers);
    }

    /// <summary>
    /// Prepares the skill to act, and returns whether a passive skill acts now. It must be called exactly once before each <see cref="Apply"/>, since
    /// it may count calls, draw a chance or choose targets. For active skills and those of a leader the result means nothing.
    /// </summary>
    public virtual bool CheckCondition() => false;

    /// <summary>What the skill does, with its waits.</summary>
    public virtual IEnumerator<Wait> SkillEffect()
    {
        yield return Wait.Frame;
    }
}
