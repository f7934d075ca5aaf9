using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The base of all skills. The object lies below the hero who has the skill.</summary>
public class Tov_Skill : Component
{
    public Tov_SkillType type;

    /// <summary>The side on which the skill acts. In a template "Player" means the owner's side, and anything else the other one.</summary>
    public Tov_SideLayer targetSide;

    public int id;

    /// <summary>The key of the name's text.</summary>
    public string skillName = "";

    public string explain = "";

    /// <summary>The values for each level. Their meaning depends on the skill's class: a chance, for example, or a number of seconds.</summary>
    public float[] skillValue = [];

    [State]
    public Tov_Soldier soldier = null!;

    /// <summary>The skill's level, counted from 0. It is usually the hero's grade.</summary>
    [State]
    public int skillLevel;

    [State]
    public List<Tov_Soldier> targetSoldier = [];

    /// <summary>The skill's value at its level.</summary>
    public float Value => AtLevel(skillValue, skillLevel);

    protected static Tov_SceneController Conductor => Tov_SceneController.Instance;

    protected static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <summary>The value for a level. The last entry counts for all higher levels too.</summary>
    public static float AtLevel(float[] values, int level) => values.Length == 0 ? 0 : values[Math.Clamp(level, 0, values.Length - 1)];

    public virtual void Apply() => StartRoutine(SkillEffect());

    public virtual void Init() => targetSoldier = [];

    public virtual void SetTargetSoldier(Tov_Soldier[] soldiers)
    {
        targetSoldier.Clear();
        targetSoldier.AddRange(soldiers);
    }

    /// <summary>
    /// Whether the skill acts now. It must be called exactly once before each <see cref="Apply"/>, since it may count calls or choose a target.
    /// </summary>
    public virtual bool CheckCondition() => false;

    public virtual IEnumerator<Wait> SkillEffect()
    {
        yield return Wait.Frame;
    }
}
