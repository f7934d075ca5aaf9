using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes the effects that all units share: the signs of conditions, the announcement of a skill, the mark of a critical hit.</summary>
public sealed class Tov_InGameUIManager : Component
{
    /// <summary>The seconds for which all others stand still when a skill begins. In the clips of skills the wind-up takes as long.</summary>
    public const float CutInTime = 1.7f;

    /// <summary>The seconds after that until the effect disappears with which the skill has begun.</summary>
    private const float CutInEnd = 0.4f;

    /// <summary>The number of sizes in which there is ice.</summary>
    private const int IceSizes = 4;

    /// <summary>
    /// The conditions that have an effect, with its usual name. The ice has several: one for each size, from the smallest on, and one for its bursting.
    /// </summary>
    private static readonly (Tov_Condition Condition, string Name)[] Signs =
    [
        (Tov_Condition.AtkUp, "fx_state_atkup_life"),
        (Tov_Condition.DefUp, "fx_state_defup_life"),
        (Tov_Condition.Invincible, "buff_fx_invincible_unit"),
        (Tov_Condition.Heal, "buff_fx_heal_life"),
        (Tov_Condition.DefDown, "fx_state_defdn_life"),
        (Tov_Condition.Fainting, "buff_fx_stun_life"),
        (Tov_Condition.Poison, "buff_fx_poison_unit"),
        (Tov_Condition.Shock, "buff_fx_shock_unit"),
        (Tov_Condition.Freezing, "fx_state_ice0_unit"),
        (Tov_Condition.Freezing, "fx_state_ice1_unit"),
        (Tov_Condition.Freezing, "fx_state_ice2_unit"),
        (Tov_Condition.Freezing, "fx_state_ice3_unit"),
        (Tov_Condition.Freezing, "fx_state_icebreak"),
        (Tov_Condition.Vomiting, "buff_fx_blood_unit"),
        (Tov_Condition.Miss, "buff_fx_miss_unit"),
        (Tov_Condition.Slow, "buff_fx_slow_unit"),
        (Tov_Condition.Blood, "passive_bleeding_unit"),
        (Tov_Condition.Silence, "buff_fx_skilllock_life"),
        (Tov_Condition.revival, "passive_continue_unit"),
        (Tov_Condition.CoolDown, "buff_fx_mpup_life"),
    ];

    /// <summary>The names of the conditions' effects, in the order of <see cref="Signs"/>. If the list is empty, the usual names are taken.</summary>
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
    /// <param name="index">The size of the ice, counted from 0.</param>
    public Node? GetConditionUI(Tov_Condition cc, int index) => Make(cc, cc == Tov_Condition.Freezing ? index : 0);

    /// <summary>Makes the effect of ice that bursts.</summary>
    public Node? UnFreezingUI() => Make(Tov_Condition.Freezing, IceSizes);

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
            conditionName = Array.ConvertAll(Signs, static sign => sign.Name);
            Log.Info($"The effects of conditions have their usual names, such as {conditionName[2]}");
        }
    }

    /// <summary>Makes one of a condition's effects, counted from 0. It returns null if there is none.</summary>
    private Node? Make(Tov_Condition condition, int index)
    {
        int first = Array.FindIndex(Signs, sign => sign.Condition == condition);
        string? name = first < 0 ? null : conditionName.ElementAtOrDefault(first + index);
        return name == null ? null : Assets.InstantiateFromFile("ingameui", name);
    }

    private IEnumerator<Wait> SkillEffectAnim(Tov_Soldier_Hero hero)
    {
        caster = hero;
        cutInEffect = skillEffectName.Length > 0 ? Assets.InstantiateFromFile("effect", skillEffectName) : null;

        // In a throng the hero may be drawn beside its true place. It goes back there to cast, so the effect shows at the true place.
        cutInEffect?.Position = hero.Torso is { } body ? body.Position - hero.PictureShift : hero.Node.Position;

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
