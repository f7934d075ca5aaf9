using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A hero: a unit with skills.</summary>
public partial class Tov_Soldier_Hero : Tov_Soldier
{
    /// <summary>The size of the ice that encloses a frozen hero, as <see cref="Tov_UnitUIManager.conditionSize"/> counts it.</summary>
    private const int LargestIce = 3;

    // Filled by the template

    /// <summary>The hero's skills. If the field is empty, those below the hero are taken.</summary>
    public Tov_SkillManager? skillMan;

    /// <summary>
    /// The whole figure: the model's object "unit", on which effects hang. What leans and spins is only a part of it, <see
    /// cref="Tov_Soldier.Torso"/>.
    /// </summary>
    public Node? body;

    // State of play

    /// <summary>The hero's place among the buttons or cards of its side, counted from 0.</summary>
    [State]
    public int uiSlotNumber;

    // The active skill. Tov_Soldier_Hero.Casting.cs tells its way from the first charge to its end.

    /// <summary>The seconds that a full charge takes.</summary>
    [State]
    public float maxCool;

    /// <summary>The seconds for which the skill has charged.</summary>
    [State]
    public float skillCool;

    /// <summary>Whether the skill is charged, and waits to be cast.</summary>
    [State]
    public bool waitSkill;

    /// <summary>Whether the hero casts by itself.</summary>
    [State]
    public bool autoSkill;

    /// <summary>
    /// Whether the skill is charged and wanted, but can't be cast yet, because it would reach nobody or another hero casts. The hero then tries again in each
    /// frame.
    /// </summary>
    [State]
    public bool autoSkillReady;

    /// <summary>Whether the hero is casting.</summary>
    [State]
    public bool castSkill;

    // Resistance

    /// <summary>The conditions that the hero may resist.</summary>
    [State]
    public Tov_AntiCondition antiCondition;

    /// <summary>The chances to resist, by the bits of <see cref="antiCondition"/>.</summary>
    [State]
    public Dictionary<Tov_AntiCondition, float> antiConditionList = [];

    /// <summary>The same as <see cref="castSkill"/>.</summary>
    public bool isSkill => castSkill;

    /// <summary>
    /// Whether the player has pressed the hero while its skill would reach nobody. The hero then casts as soon as it can, also without <see cref="autoSkill"/>.
    /// </summary>
    internal bool IsPressed { get; set; }

    /// <summary>Whether the player casts the hero's skill by hand. Only such a cast gets a close look.</summary>
    internal bool IsByHand => IsPlayers && !autoSkill;

    private bool IsPlayers => sideLayer == Tov_SideLayer.Player;

    public override void Init()
    {
        base.Init();
        skillMan?.LoadSkill();
        maxCool = skillMan?.ActiveCoolTime() ?? 0;
        poolName = "HitEffectHero";
        hpUI?.ShowElement(unit.nation);
        hpUI?.ShowHpGauge();
        skillCool = 0;
        waitSkill = false;
        UnitUIManager?.conditionSize = LargestIce;
    }

    public override void Run()
    {
        if (!Node.IsActive)
        {
            return;
        }

        base.Run();

        // What follows is also done for a fallen hero, until its body is removed. So it can still bring a fallen friend back to life.
        bool waitsToBeCast = waitSkill && !autoSkillReady;
        if (!waitsToBeCast)
        {
            ChargeSkill();
        }

        CheckEventPassives();
    }

    public override void BuffApply(Tov_BuffInfo bInfo)
    {
        base.BuffApply(bInfo);
        HeroBuff(bInfo.buffCondition, bInfo.buffValue);
    }

    public override void BuffRelease(Tov_BuffInfo bInfo)
    {
        base.BuffRelease(bInfo);
        HeroBuff(bInfo.buffCondition, -bInfo.buffValue);
    }

    /// <summary>Adds to the chance to resist a condition.</summary>
    public void Resist(Tov_AntiCondition condition, float chance)
    {
        antiCondition |= condition;
        antiConditionList[condition] = antiConditionList.GetValueOrDefault(condition) + chance;
    }

    /// <summary>
    /// Moves the hero to where a clip has taken its figure, and the figure back onto the hero. <see cref="FigureSpacing"/> may draw the figure a little to
    /// the side, so that heroes don't hide each other. That shift is no part of the way, and stays as it was.
    /// </summary>
    public void ResetBody()
    {
        if (body is { } figure && figure.Exists())
        {
            Vector2 shift = PictureShift;
            Node.Position = figure.Position - shift;
            figure.LocalPosition = Vector2.Zero;
            UnitUIManager?.ShiftFigure(shift.X);
        }
    }

    /// <summary>Draws the hero and its gauges as if it stood one world unit nearer, or where it stands again.</summary>
    public void UnitSortUp(bool up)
    {
        int lift = up ? DepthSorting.OneUnit : 0;
        Model.Sorting?.SetOrders(lift);
        hpUI?.Sorting?.SetOrders(lift);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        skillMan ??= Node.GetBelow<Tov_SkillManager>(inactiveToo: true);
        body ??= anim.Node.Find("unit");
    }

    /// <summary>Changes the numbers that only heroes have.</summary>
    private void HeroBuff(Tov_Condition kind, float value)
    {
        switch (kind)
        {
            case Tov_Condition.Evasion:
                status.evasion += unit.status.evasion * value;
                break;
            case Tov_Condition.SkillDmgUp:
                status.addSkillDamage += value;
                break;
            case Tov_Condition.CoolDown:
                // Each buff leaves the hero a little quicker for the rest of the battle, which is intended. Its end adds the same part, but of the shortened
                // time: with a tenth, 10 seconds become 9 and then 9.9.
                maxCool -= maxCool * value;
                break;
        }
    }

    // The rest is reserved: nothing uses it.

    public Node? fx;

    [State]
    public float buffCoolTime;

    [State]
    public string[] overPowerEffect = ["fx_herolimit_00", "fx_herolimit_01", "fx_herolimit_02", "fx_herolimit_03", "fx_herolimit_04"];

    [State]
    public Node? overPowerEffectPos;

    /// <summary>The seconds that a full charge takes: <see cref="maxCool"/>, in spite of the name.</summary>
    public float SkillCool
    {
        get => maxCool;
        set => maxCool = value;
    }

    /// <summary>The seconds for which the skill has charged.</summary>
    public float CurCoolTime
    {
        get => skillCool;
        set => skillCool = value;
    }

    public bool IsSkillWait
    {
        get => waitSkill;
        set => waitSkill = value;
    }
}
