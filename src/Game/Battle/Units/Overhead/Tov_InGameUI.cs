using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The gauges over a unit. There is one for each kind of unit, with a frame of its own, and only the right ones show.</summary>
public sealed class Tov_InGameUI : Component
{
    /// <summary>The scale of a hero's gauges. They are larger, so that heroes stand out of the crowd.</summary>
    private const float HeroSize = 1.1f;

    private const float SoldierSize = 0.8f;

    /// <summary>The drawing order by which a boss's gauges come nearer. Otherwise its tall hat or its flag would hide them.</summary>
    private const int BossLift = 2500;

    public SpriteView soldierHp;
    public SpriteView heroHp;
    public SpriteView enemyHp;
    public SpriteView bossHp;
    public SpriteView heroMp;
    public SpriteView bossMp;

    /// <summary>The sign of a hero's element, at the left end of its gauges.</summary>
    public SpriteView? element;

    /// <summary>Reserved: nothing reads it.</summary>
    [State]
    public Tov_UnitType unitType;

    [State]
    public Tov_SideLayer side;

    /// <summary>The health gauge that shows. It is one of the four above.</summary>
    [State]
    public SpriteView? hpGauge;

    /// <summary>The gauge of the skill's charge that shows, or null for a soldier.</summary>
    [State]
    public SpriteView? mpGauge;

    /// <summary>The width of a full gauge.</summary>
    [State]
    public float heroMaxHp;

    /// <summary>The height of the gauges.</summary>
    [State]
    public float hpY;

    /// <summary>
    /// The sum of the seconds of all calls of <see cref="ShowHpGaugeInTime"/> that haven't run out yet. When it is back at 0, the gauges hide. All callers give
    /// whole seconds, which add up exactly.
    /// </summary>
    [State]
    public float showGaugeTime;

    internal Tov_ObjectSorting? Sorting { get; private set; }

    /// <summary>Chooses the gauges that fit the unit.</summary>
    /// <param name="type">The kind of unit.</param>
    /// <param name="layer">The unit's layer, which is the number of its side.</param>
    /// <param name="boss">Whether it is a boss.</param>
    public void Init(Tov_UnitType type, int layer, bool boss)
    {
        unitType = type;
        side = (Tov_SideLayer)layer;

        // All gauges are as large as this one.
        heroMaxHp = heroHp.ActualSize.X;
        hpY = heroHp.ActualSize.Y;
        bool isHero = type == Tov_UnitType.HERO;
        Node.LocalScale = new Vector2(isHero ? HeroSize : SoldierSize);
        bool isEnemy = side == Tov_SideLayer.Enemy;

        // The enemy's units are mirrored. Their gauges are mirrored back, so that all gauges fill from the left.
        Node.LocalRotation = new Vector3(0, isEnemy ? 180 : 0, 0);
        hpGauge = ShowOnly(HealthGauge(), soldierHp, heroHp, enemyHp, bossHp);
        mpGauge = ShowOnly(ChargeGauge(), heroMp, bossMp);

        if (isEnemy && boss)
        {
            Sorting?.BringNearer(BossLift);
        }

        // All of the player's units have the heroes' gauge.
        SpriteView HealthGauge() => (isEnemy, isHero, boss) switch
        {
            (false, _, _) => heroHp,
            (_, false, _) => soldierHp,
            (_, _, true) => bossHp,
            _ => enemyHp,
        };

        SpriteView? ChargeGauge() => (isHero, isEnemy && boss) switch
        {
            (false, _) => null,
            (_, true) => bossMp,
            _ => heroMp,
        };
    }

    public void ShowElement(Tov_Nation nation) => element?.Sprite = HeroBadges.Element((int)nation - 1);

    /// <param name="hp">The part of the full health, 0 to 1.</param>
    public void SetHp(float hp) => Fill(hpGauge, hp);

    /// <param name="mp">The part of the skill's charge, 0 to 1.</param>
    public void SetMp(float mp) => Fill(mpGauge, mp);

    public void ShowHpGauge() => Node.SetActive(true);

    public void HideHpGauge() => Node.SetActive(false);

    /// <summary>Shows the gauges for some game seconds. If it is called again meanwhile, the later end counts.</summary>
    public void ShowHpGaugeInTime(float time)
    {
        Node.SetActive(true);
        StartRoutine(HideGauge(time));
    }

    /// <summary>Reserved: nothing calls it, since levels don't show over heads.</summary>
    public void SetLevel(int lv)
    {
    }

    /// <summary>Reserved, like <see cref="SetLevel"/>.</summary>
    public void SetHeroGrade(int grade)
    {
    }

    protected override void OnCreated() => Sorting = Get<Tov_ObjectSorting>();

    /// <summary>The routines that would hide the gauges end with this object, so their time no longer counts.</summary>
    protected override void OnDisabled() => showGaugeTime = 0;

    /// <summary>Shows one of several gauges with its frame, and hides the others.</summary>
    /// <param name="chosen">Null hides all.</param>
    /// <param name="all">All gauges from which one is chosen.</param>
    private static SpriteView? ShowOnly(SpriteView? chosen, params ReadOnlySpan<SpriteView> all)
    {
        foreach (SpriteView gauge in all)
        {
            (gauge.Node.Parent ?? gauge.Node).SetActive(gauge == chosen);
        }

        return chosen;
    }

    /// <summary>Gives a gauge the length for a part from 0 to 1.</summary>
    private void Fill(SpriteView? gauge, float part)
    {
        gauge?.Size = new Vector2(Math.Clamp(part, 0, 1) * heroMaxHp, hpY);
    }

    private IEnumerator<Wait> HideGauge(float time)
    {
        showGaugeTime += time;
        yield return Wait.Seconds(time);
        showGaugeTime -= time;
        if (showGaugeTime <= 0)
        {
            HideHpGauge();
        }
    }
}
