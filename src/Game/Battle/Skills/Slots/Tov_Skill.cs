using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Base of all skills. It lives under the hero that has it.</summary>
public class Tov_Skill : Component
{
    public Tov_SkillType type;

    /// <summary>The side on which the skill acts. In a template "Player" stands for the owner's side, and all else for the other one.</summary>
    public Tov_SideLayer targetSide;

    public int id;

    /// <summary>Key of the name's text.</summary>
    public string skillName = "";

    public string explain = "";

    /// <summary>What the skill's class takes it for, such as a chance or a number of seconds. One value for each level.</summary>
    public float[] skillValue = [];

    [State]
    public Tov_Soldier soldier = null!;

    /// <summary>Counts from 0, mostly the hero's grade.</summary>
    [State]
    public int skillLevel;

    [State]
    public List<Tov_Soldier> targetSoldier = [];

    /// <summary>The skill's value at its level.</summary>
    public float Value => AtLevel(skillValue, skillLevel);

    protected static Tov_SceneController Conductor => Tov_SceneController.Instance;

    protected static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <summary>The last entry serves all higher levels.</summary>
    public static float AtLevel(float[] values, int level) => values.Length == 0 ? 0 : values[Math.Clamp(level, 0, values.Length - 1)];

    public virtual void Apply() => StartRoutine(SkillEffect());

    public virtual void Init() => targetSoldier = [];

    public virtual void SetTargetSoldier(Tov_Soldier[] soldiers)
    {
        targetSoldier.Clear();
        targetSoldier.AddRange(soldiers);
    }

    /// <summary>Whether the skill acts now. Asked once before each <see cref="Apply"/>, since it may count or choose.</summary>
    public virtual bool CheckCondition() => false;

    public virtual IEnumerator<Wait> SkillEffect()
    {
        yield return Wait.Frame;
    }
}
