using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The five skill slots of a hero: active, two for a leader, two passives; and what its equipment adds.</summary>
public sealed class Tov_SkillManager : Component
{
    public Tov_SkillTable[] skills = new Tov_SkillTable[5];

    [State]
    public List<Tov_PassiveSkill> equipPassive = [];

    /// <summary>What the camera looks at while the hero casts.</summary>
    public Node? focus;

    public int EquipPassiveCount => equipPassive.Count;

    public void LoadSkill()
    {
    }

    /// <summary>Takes the hero's grade over; a leader's skills help its side from now on.</summary>
    public void SetSkillLevel(Tov_Soldier_Hero hero)
    {
    }

    public void SetLeaderSkill()
    {
    }

    /// <summary>For heroes on show in menus.</summary>
    public Tov_ActiveSkill? LoadActiveSkill() => null;

    public void ActiveSkillCasting()
    {
    }

    public Tov_ActiveSkill? ActiveSkill() => null;

    public Tov_PassiveSkill? PassiveSkill() => null;

    public Tov_PassiveSkill? PassiveSkill2() => null;

    /// <summary>Seconds.</summary>
    public float ActiveCoolTime() => 0;

    public float ActiveSkillValue() => 0;

    public void SetEquipPassiveSkill(int id, float value, Tov_PassiveCheckType checkType)
    {
    }

    public Tov_PassiveSkill? GetEquipPassiveSkill(int index) => equipPassive.Count == 0 ? null : equipPassive[index];
}

/// <summary>One skill slot.</summary>
[Record]
public sealed class Tov_SkillTable
{
    public Tov_SkillType type;

    /// <summary>Also the name of the skill's template.</summary>
    public int skillId;

    [State]
    public Node? skillObject;

    public int[] skillLevel = new int[5];
}
