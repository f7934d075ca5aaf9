using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A plain battle screen: buttons for heroes, the strength of both sides, numbers. Reserved: no scene shows it. The campaign's screen is
/// <see cref="Tov_ScenarioUI"/>.
/// </summary>
public sealed class ScenarioUI : kISingleton<ScenarioUI>
{
    /// <summary>A hero's id is the group's number times this, plus the hero's number in the group. Both count from 1: hero 17 of group 2 is 2017.</summary>
    private const int InGroup = 1000;

    /// <summary>The pictures of each group's heroes, in the order of the heroes' ids.</summary>
    public List<HeroImage> heroImgs = [];

    public HeroButton[] heroBtn = [];
    public Tov_UI_ForceGauge playerGauge;
    public Tov_UI_ForceGauge enemyGauge;

    /// <summary>The templates of the damage numbers: for heroes, and for soldiers.</summary>
    public Node inGameNumber, inGameNumberS;

    /// <summary>The template of the mark that a fallen soldier leaves.</summary>
    public Node soldierKill;

    [State]
    public int heroCount;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    public void SetHero(Tov_Soldier_Hero hero)
    {
        if (heroCount < heroBtn.Length)
        {
            (int group, int number) = Math.DivRem(hero.unit.id, InGroup);
            HeroImage? pictures = heroImgs.ElementAtOrDefault(group - 1);
            heroBtn[heroCount].SetHero(hero, pictures?.img.ElementAtOrDefault(number - 1));
            heroCount++;
        }
    }

    public void GameStart()
    {
        Begin(playerGauge, Tov_SideLayer.Player);
        Begin(enemyGauge, Tov_SideLayer.Enemy);
    }

    public void SetPlayerGauge() => Follow(playerGauge, Tov_SideLayer.Player);

    public void SetEnemyGauge() => Follow(enemyGauge, Tov_SideLayer.Enemy);

    public void CreateDamageNumber(Node target, int dmg, bool bHero)
    {
        if (Stage.Copy(bHero ? inGameNumber : inGameNumberS, Node).Get<InGameNumber>() is { } number)
        {
            number.target = target;
            number.SetNumber(dmg);
        }
    }

    public void SetSoldierKill(Node target)
    {
        if (Stage.Copy(soldierKill, Node).Get<Tov_UI_SoldierKill>() is { } mark)
        {
            mark.target = target;
            mark.SetSoldierKill();
        }
    }

    public void Reset()
    {
        playerGauge.Reset();
        enemyGauge.Reset();
        heroCount = 0;
        foreach (HeroButton button in heroBtn)
        {
            button.Reset();
        }
    }

    private static void Begin(Tov_UI_ForceGauge gauge, Tov_SideLayer side)
    {
        float most = Units.GetTotalMaxHP(side);
        gauge.SetInitData(most, most, Units.GetTotalUnitCount(side));
    }

    private static void Follow(Tov_UI_ForceGauge gauge, Tov_SideLayer side)
    {
        gauge.ChangeCurHP((int)Units.GetTotalCurHP(side));
        gauge.SetUnitCount(Units.GetTotalUnitCount(side));
    }
}

/// <summary>The pictures of the heroes whose ids begin alike.</summary>
[Record]
public sealed class HeroImage
{
    public Sprite[] img = [];
}
