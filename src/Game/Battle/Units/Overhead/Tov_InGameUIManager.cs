using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes the effects that all units share: the signs of conditions, the announcement of a skill, the mark of a critical hit.</summary>
public sealed class Tov_InGameUIManager : Component
{
    /// <summary>The seconds for which all others stand still when a skill begins.</summary>
    private const float CutInTime = 1.7f;

    /// <summary>The seconds after that until the effect disappears with which the skill has begun.</summary>
    private const float CutInEnd = 0.4f;

    /// <summary>The place of the bursting ice in <see cref="conditionName"/>.</summary>
    private const int IceBreak = 12;

    private static readonly string[] UsualNames =
    [
        // From 0 on
        "fx_state_atkup_life", "fx_state_defup_life", "buff_fx_invincible_unit", "buff_fx_heal_life", "fx_state_defdn_life",
        "buff_fx_stun_life", "buff_fx_poison_unit", "buff_fx_shock_unit",

        // From 8 on, the ice
        "fx_state_ice0_unit", "fx_state_ice1_unit", "fx_state_ice2_unit", "fx_state_ice3_unit", "fx_state_icebreak",

        // From 13 on
        "buff_fx_blood_unit", "buff_fx_miss_unit", "buff_fx_slow_unit", "passive_bleeding_unit", "buff_fx_skilllock_life",
        "passive_continue_unit", "buff_fx_mpup_life",
    ];

    /// <summary>
    /// The places of the conditions' effects in <see cref="conditionName"/>. Whoever bleeds has the effect of the passive skill that makes others bleed.
    /// </summary>
    private static readonly Dictionary<Tov_Condition, int> Signs = new()
    {
        [Tov_Condition.AtkUp] = 0,
        [Tov_Condition.DefUp] = 1,
        [Tov_Condition.Invincible] = 2,
        [Tov_Condition.Heal] = 3,
        [Tov_Condition.DefDown] = 4,
        [Tov_Condition.Fainting] = 5,
        [Tov_Condition.Poison] = 6,
        [Tov_Condition.Shock] = 7,
        [Tov_Condition.Freezing] = 8,
        [Tov_Condition.Vomiting] = 13,
        [Tov_Condition.Miss] = 14,
        [Tov_Condition.Slow] = 15,
        [Tov_Condition.Blood] = 16,
        [Tov_Condition.Silence] = 17,
        [Tov_Condition.revival] = 18,
        [Tov_Condition.CoolDown] = 19,
    };

    /// <summary>
    /// The names of the conditions' effects. Four of them are for ice of growing size. If the list is empty, the usual names are taken.
    /// </summary>
    public string[] conditionName = [];

    /// <summary>The template of the effect with which a skill begins, or empty for none.</summary>
    public string skillEffectName = "";

    /// <summary>The template of the mark of a critical hit, or empty for none.</summary>
    public string criticalEffectName = "";

    private Routine? cutIn;
    private Node? cutInEffect;
    private Tov_Soldier_Hero? caster;

    private static Tov_AssetLoader Assets => Tov_AssetLoader.Instance;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    /// <summary>Makes the effect of a condition, or returns null for one without an effect.</summary>
    /// <param name="cc">The condition.</param>
    /// <param name="index">The size of the ice.</param>
    public Node? GetConditionUI(Tov_Condition cc, int index)
    {
        if (!Signs.TryGetValue(cc, out int sign))
        {
            return null;
        }

        return Make(cc == Tov_Condition.Freezing ? sign + index : sign);
    }

    /// <summary>Makes the effect of ice that bursts.</summary>
    public Node? UnFreezingUI() => Make(IceBreak);

    /// <summary>Makes all others stand still for a moment when a hero's skill begins.</summary>
    public void SetSkillEffect(Tov_Soldier_Hero hero)
    {
        // A short skill may be over before this time has passed, so that the next one begins meanwhile.
        if (cutIn is { IsDone: false })
        {
            cutIn.Stop();
            Release();
            cutInEffect?.Destroy();
        }

        cutIn = StartRoutine(SkillEffectAnim(hero));
    }

    /// <summary>Marks a unit that was hit critically.</summary>
    public void SetCriticalEffect(Node? soldier)
    {
        if (soldier.Exists() && criticalEffectName.Length > 0
            && Assets.InstantiateFromFile("effect", criticalEffectName)?.Get<Tov_CriticalEffect>() is { } mark)
        {
            mark.target = soldier;
            mark.SetCritical();
        }
    }

    protected override void OnStarted()
    {
        if (conditionName.Length == 0)
        {
            conditionName = UsualNames;
            Log.Info($"The effects of conditions have their usual names, such as {conditionName[2]}");
        }
    }

    private Node? Make(int sign) => sign < conditionName.Length ? Assets.InstantiateFromFile("ingameui", conditionName[sign]) : null;

    private IEnumerator<Wait> SkillEffectAnim(Tov_Soldier_Hero hero)
    {
        caster = hero;
        cutInEffect = skillEffectName.Length > 0 ? Assets.InstantiateFromFile("effect", skillEffectName) : null;

        // In a throng the hero may be drawn beside its true place. It goes back there to cast, so the effect shows at the true place.
        cutInEffect?.Position = hero.Body is { } body ? body.Position - hero.PictureShift : hero.Node.Position;

        ShowBanner(hero);
        hero.UnitSortUp(true);
        Tov_UnitManager.Instance.UnitAnimSlow(hero.Node, slow: 0);
        yield return Wait.Seconds(CutInTime);
        Release();

        // The effect of a hero who is gone disappears at once.
        if (hero.Exists())
        {
            yield return Wait.Seconds(CutInEnd);
        }

        cutInEffect?.Destroy();
    }

    /// <summary>
    /// Announces a skill: across the field if the player has cast it, and otherwise on a strip at the side. While a boss is being announced, there is
    /// no space for it.
    /// </summary>
    private static void ShowBanner(Tov_Soldier_Hero hero)
    {
        if (Conductor.gameUI is { uiPosition: { } place, IsBossAlarmOn: false })
        {
            string template = hero.IsByHand ? "SkillBanner" : "SkillStrip";
            Assets.InstantiateFromFile("interface", template, place)?.Get<SkillBanner>()?.Show(hero);
        }
    }

    /// <summary>Lets everybody move again, even if the hero is gone.</summary>
    private void Release()
    {
        Tov_UnitManager.Instance.UnitAnimSlow(except: null, slow: 1);
        if (caster.Exists())
        {
            caster.UnitSortUp(false);
            caster.anim.Get<Tov_AnimEvent>()?.EndSpotlight();
        }

        caster = null;
    }
}
