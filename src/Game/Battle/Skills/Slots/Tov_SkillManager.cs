using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The five skill slots of a hero: the active skill, two that work when the hero leads, and two passive ones. Beside them are the passive skills that
/// equipment adds. It hangs right under the hero.
/// </summary>
public sealed class Tov_SkillManager : Component
{
    public const int Active = 0;
    public const int FirstLeader = 1;
    public const int SecondLeader = 2;
    public const int Passive = 3;
    public const int SecondPassive = 4;

    private const string Package = "skill";

    /// <summary>The slots, in the order of the constants above.</summary>
    public Tov_SkillTable?[] skills = new Tov_SkillTable?[5];

    /// <summary>The passive skills that equipment adds. The hero uses only the first one.</summary>
    [State]
    public List<Tov_PassiveSkill> equipPassive = [];

    /// <summary>The object at which the camera looks while the hero casts. If it is empty, <see cref="LoadSkill"/> takes the first child.</summary>
    public Node? focus;

    private Tov_Soldier Owner => Node.Parent!.Get<Tov_Soldier>()!;

    private Tov_SideLayer OtherSide => Owner.Node.Layer == (int)Tov_SideLayer.Player ? Tov_SideLayer.Enemy : Tov_SideLayer.Player;

    /// <summary>Makes the skill of each slot. A slot without an id, or with one that has no template, stays empty.</summary>
    public void LoadSkill()
    {
        foreach (Tov_SkillTable? slot in skills)
        {
            if (slot is not { skillId: > 0 } || Find(slot.skillId) is not { } template)
            {
                continue;
            }

            Node copy = Hang(template);
            slot.skillObject = copy;
            if (copy.Get<Tov_Skill>() is not { } skill)
            {
                Log.Error($"{Package}/{slot.skillId} carries no skill");
                continue;
            }

            // In a skill's template "Player" stands for the hero's own side.
            skill.targetSide = skill.targetSide == Tov_SideLayer.Player ? (Tov_SideLayer)Owner.Node.Layer : OtherSide;
            skill.soldier = Owner;
            skill.skillLevel = Owner.grade;
            skill.Init();
        }

        focus ??= Node.Children.Count > 0 ? Node.Children[0] : null;
    }

    /// <summary>Gives all skills the hero's grade. If the hero leads, its leader skills then begin to help its side.</summary>
    public void SetSkillLevel(Tov_Soldier_Hero hero)
    {
        for (int i = 0; i < skills.Length; i++)
        {
            if (SkillIn<Tov_Skill>(i) is { } skill)
            {
                // A skill of the kind PassiveSkill would always have the second level, but there is none: both passive slots hold the kind Passive2Skill.
                skill.skillLevel = skill.type == Tov_SkillType.PassiveSkill ? 1 : hero.grade;
                (skill as Tov_ActiveSkill)?.FillEffects();
            }
        }

        if (hero.isLeader)
        {
            SetLeaderSkill();
        }
    }

    /// <summary>Lets both leader skills help the hero's side.</summary>
    public void SetLeaderSkill()
    {
        Use(FirstLeader);
        Use(SecondLeader);
    }

    /// <summary>Lets the active skill begin to work, when the hero's animation has come to that point.</summary>
    public void ActiveSkillCasting()
    {
        // The skill's routines only run on an object that is switched on, and its template may leave it off until now.
        skills[Active]?.skillObject?.SetActive(true);
        Use(Active);
    }

    /// <summary>Loads only the active skill, for a hero on show in a menu.</summary>
    public Tov_ActiveSkill? LoadActiveSkill()
    {
        if (skills[Active] is not { } slot)
        {
            Log.Error("skill is null");
            return null;
        }

        if (Find(slot.skillId) is not { } template)
        {
            return null;
        }

        slot.skillObject?.Destroy();
        slot.skillObject = Hang(template);
        if (ActiveSkill() is not { } skill)
        {
            return null;
        }

        skill.soldier = Owner;
        skill.Init();
        return skill;
    }

    public Tov_ActiveSkill? ActiveSkill() => SkillIn<Tov_ActiveSkill>(Active);

    public Tov_PassiveSkill? PassiveSkill() => SkillIn<Tov_PassiveSkill>(Passive);

    public Tov_PassiveSkill? PassiveSkill2() => SkillIn<Tov_PassiveSkill>(SecondPassive);

    /// <summary>The seconds that the active skill takes to charge.</summary>
    public float ActiveCoolTime() => ActiveSkill() is { } skill ? Tov_Skill.AtLevel(skill.coolTime, skill.skillLevel) : 0;

    /// <summary>Adds a passive skill that a piece of equipment brings. A second piece with the same skill makes it stronger by its own value.</summary>
    /// <param name="id">The skill's id.</param>
    /// <param name="value">Its value, whatever its level.</param>
    /// <param name="checkType">The moment at which it may act.</param>
    public void SetEquipPassiveSkill(int id, float value, Tov_PassiveCheckType checkType)
    {
        if (equipPassive.Find(worn => worn.id == id) is { } same)
        {
            same.skillValue[0] += value;
            return;
        }

        if (Find(id) is not { } template || template.Get<Tov_PassiveSkill>() == null)
        {
            Log.Error($"{Package}/{id} is no passive skill");
            return;
        }

        Node copy = Stage.Copy(template, Node);
        copy.Name = "EquipPassive";
        Tov_PassiveSkill skill = copy.Get<Tov_PassiveSkill>()!;
        skill.soldier = Owner;
        skill.targetSide = OtherSide;
        skill.skillLevel = 0;
        skill.skillValue = [value];
        skill.Init();

        // Init has set the skill's usual moment, and the equipment may name another.
        skill.checkType = checkType;
        equipPassive.Add(skill);
    }

    /// <summary>One of the skills that equipment adds, or null if there are none.</summary>
    public Tov_PassiveSkill? GetEquipPassiveSkill(int index) => equipPassive.ElementAtOrDefault(index);

    /// <summary>The skill object of a slot.</summary>
    public Node? GetSkillObject(int slot) => skills[slot]?.skillObject;

    private static Node? Find(int id) =>
        Tov_AssetLoader.Instance.GetObjectFromFile(Package, id.ToString(CultureInfo.InvariantCulture));

    private T? SkillIn<T>(int slot)
        where T : Tov_Skill => skills[slot]?.skillObject?.Get<T>();

    /// <summary>Lets an active skill or one of a leader act, if the slot holds one.</summary>
    private void Use(int slot)
    {
        if (SkillIn<Tov_Skill>(slot) is { } skill)
        {
            // These skills always act. The call lets them choose their targets.
            skill.CheckCondition();
            skill.Apply();
        }
    }

    /// <summary>Puts a copy of a skill's template right under this object.</summary>
    private Node Hang(Node template)
    {
        Node copy = Stage.Copy(template, Node);
        copy.LocalPosition = Vector2.Zero;
        copy.LocalRotation = Vector3.Zero;
        return copy;
    }

    // The rest is reserved: only tests use any of it.

    public int EquipPassiveCount => equipPassive.Count;

    /// <summary>Forgets all slots.</summary>
    public void Init() => skills = [.. skills.Select(static _ => new Tov_SkillTable())];

    /// <summary>The active skill's value at its level, or 0 and an error if there is no such skill.</summary>
    public float ActiveSkillValue()
    {
        if (ActiveSkill() is { } skill)
        {
            return skill.Value;
        }

        Log.Error($"Not Found Active Skill {skills[Active]?.skillId}");
        return 0;
    }
}

/// <summary>One skill slot.</summary>
[Record]
public sealed class Tov_SkillTable
{
    /// <summary>Reserved: nothing reads it, since the slot's place says the same.</summary>
    public Tov_SkillType type;

    /// <summary>The skill's id, which is also the name of its template.</summary>
    public int skillId;

    /// <summary>The skill itself, a copy of its template.</summary>
    [State]
    public Node? skillObject;

    /// <summary>Reserved: nothing uses it.</summary>
    public int[] skillLevel = new int[5];
}
