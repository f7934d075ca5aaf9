using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The gauges over a unit.</summary>
public sealed class Tov_InGameUI : Component
{
    public SpriteView? soldierHp;
    public SpriteView? heroHp;
    public SpriteView? enemyHp;
    public SpriteView? bossHp;
    public SpriteView? heroMp;
    public SpriteView? bossMp;

    [State]
    public Tov_UnitType unitType;

    [State]
    public Tov_SideLayer side;

    [State]
    public SpriteView? hpGauge;

    [State]
    public SpriteView? mpGauge;

    [State]
    public float heroMaxHp;

    [State]
    public float hpY;

    [State]
    public float showGaugeTime;

    public void Init(Tov_UnitType type, int layer, bool boss)
    {
    }

    /// <summary>Part of the full health.</summary>
    public void SetHp(float hp)
    {
    }

    /// <summary>Part of the skill's charge.</summary>
    public void SetMp(float mp)
    {
    }

    public void ShowHpGauge() => Node.SetActive(true);

    public void HideHpGauge() => Node.SetActive(false);

    public void ShowHpGaugeInTime(float time)
    {
    }

    public void SetLevel(int lv)
    {
    }

    public void SetHeroGrade(int grade)
    {
    }
}
