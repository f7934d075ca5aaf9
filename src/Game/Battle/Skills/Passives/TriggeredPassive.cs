using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What the passive skills share. The value is a chance, a part or seconds, as each one says.</summary>
/// <param name="trigger">The moment at which the skill may act.</param>
/// <param name="effect">Template of what shows then; empty for nothing.</param>
/// <param name="package">The package of that template.</param>
public abstract class TriggeredPassive(Tov_PassiveCheckType trigger, string effect = "", string package = "ingameui") : Tov_PassiveSkill
{
    /// <summary>Part of the full health below which a hero counts as badly hurt.</summary>
    private const float BadlyHurt = 0.3f;

    /// <summary>How often the skill was asked, or how many attacks have ended, since it acted last.</summary>
    [State]
    public int attackCount;

    /// <summary>The hero that has the skill.</summary>
    protected Tov_Soldier_Hero Owner => (Tov_Soldier_Hero)soldier;

    /// <summary>Whom the hero fights, when it is a unit and not a thing.</summary>
    protected Tov_Soldier? Target => soldier.TargetUnit;

    protected Tov_ConditionManager Conditions => soldier.conditionManager;

    /// <summary>The hero's present attack. A change holds for this one only.</summary>
    protected Tov_DamageInfo AttackHit => soldier.attackDamageInfo;

    /// <summary>The hit that the hero is about to take.</summary>
    protected Tov_DamageInfo IncomingHit => soldier.getDamageInfo!;

    protected bool IsBadlyHurt => soldier.status.health < BadlyHurt * soldier.MaxHp();

    public override void Init()
    {
        base.Init();
        checkType = trigger;
        effectObject = effect.Length == 0 ? null : Tov_AssetLoader.Instance.GetObjectFromFile(package, effect);
    }

    protected bool HasLuck() => Chance.Value < Value;

    /// <summary>Whether it is the skill's turn, which comes once in so many calls.</summary>
    protected bool IsTurn(int every)
    {
        attackCount = (attackCount + 1) % every;
        return attackCount == 0;
    }

    /// <summary>Puts the effect on the hero's body.</summary>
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

    protected IEnumerator<Wait> ShowEffect(float seconds)
    {
        Node? shown = CopyEffect();
        yield return Wait.Seconds(seconds);
        shown?.Destroy();
    }

    protected void ShowName() => Conditions.PassiveNameObject(id);
}
