using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Base of all skills.</summary>
public class Tov_Skill : Component
{
    public Tov_SkillType type;

    /// <summary>In a template 8 means the owner's side and all else the other; a loaded skill has the real one.</summary>
    public Tov_SideLayer targetSide;

    public int id;
    public string skillName = "";
    public string explain = "";

    /// <summary>By level.</summary>
    public float[] skillValue = [];

    [State]
    public Tov_Soldier soldier = null!;

    [State]
    public int skillLevel;

    [State]
    public List<Tov_Soldier> targetSoldier = [];

    public virtual void Apply() => StartRoutine(SkillEffect());

    public virtual void Init() => targetSoldier = [];

    public virtual void SetTargetSoldier(Tov_Soldier[] soldiers)
    {
        targetSoldier.Clear();
        targetSoldier.AddRange(soldiers);
    }

    public virtual bool CheckCondition() => false;

    public virtual IEnumerator<Wait> SkillEffect()
    {
        yield return Wait.Frame;
    }
}
