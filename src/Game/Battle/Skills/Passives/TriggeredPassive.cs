using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The base of the passive skills. The number in the name of each class is the skill's id in the tables, from which the build makes its template. The value is
/// a chance, a part or a number of seconds, as each of them says. Every skill decides in <see cref="Tov_Skill.CheckCondition"/> whether it acts; without that
/// it never does. One that is done at once overrides <see cref="Tov_Skill.Apply"/>, and one that takes some time <see cref="Tov_Skill.SkillEffect"/>.
/// </summary>
/// <param name="trigger">The moment at which the skill may act.</param>
/// <param name="effect">The template of the effect that shows then. It is empty for none.</param>
/// <param name="package">The package of that template.</param>
public abstract class TriggeredPassive(Tov_PassiveCheckType trigger, string effect = "", string package = "ingameui") : Tov_PassiveSkill
{
    /// <summary>The part of the full health below which a hero counts as badly hurt.</summary>
    private const float BadlyHurt = 0.3f;

    /// <summary>The number of checks, or of ended attacks, since the skill has last acted.</summary>
    [State]
    public int attackCount;

    /// <summary>The moment at which the skill may act, unless equipment that brings it names another.</summary>
    public Tov_PassiveCheckType Trigger => trigger;

    /// <summary>The hero that has the skill.</summary>
    protected Tov_Soldier_Hero Owner => (Tov_Soldier_Hero)soldier;

    /// <summary>The unit that the hero fights, or null if it has no target.</summary>
    protected Tov_Soldier? Opponent => soldier.TargetUnit;

    protected Tov_ConditionManager Conditions => soldier.conditionManager;

    /// <summary>The hero's present attack. Changes to it count only for this attack.</summary>
    protected Tov_DamageInfo AttackHit => soldier.attackDamageInfo;

    /// <summary>The hit that the hero is about to take.</summary>
    protected Tov_DamageInfo IncomingHit => soldier.getDamageInfo!;

    protected bool IsBadlyHurt => soldier.status.health < BadlyHurt * soldier.MaxHp();

    public override void Init()
    {
        base.Init();
        checkType = Trigger;
        effectObject = effect.Length == 0 ? null : Tov_AssetLoader.Instance.GetObjectFromFile(package, effect);
    }

    /// <summary>Draws whether the skill acts. The skill's value is the chance.</summary>
    protected bool TryLuck() => Chance.Value < Value;

    /// <summary>Counts this call, and starts again at the given number. Returns whether that number was reached.</summary>
    protected bool CountTo(int turn)
    {
        attackCount = (attackCount + 1) % turn;
        return attackCount == 0;
    }

    /// <summary>Puts a copy of the effect on the hero's body.</summary>
    protected Node? CopyEffect()
    {
        if (effectObject == null)
        {
            return null;
        }

        Node copy = Stage.Copy(effectObject, Owner.body.Exists() ? Owner.body : soldier.Node);
        copy.LocalPosition = Vector2.Zero;
        return copy;
    }

    /// <summary>Shows the effect on the hero's body for some seconds.</summary>
    protected IEnumerator<Wait> ShowEffect(float seconds)
    {
        Node? shown = CopyEffect();
        yield return Wait.Seconds(seconds);
        shown?.Destroy();
    }

    /// <summary>Lets the skill's name rise over the hero.</summary>
    protected void ShowName() => Conditions.PassiveNameObject(id);
}
