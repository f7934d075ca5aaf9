using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A plain battle screen: buttons for heroes, the strength of both sides, numbers. No scene shows it at present.</summary>
public sealed class ScenarioUI : kISingleton<ScenarioUI>
{
    /// <summary>A hero's id is the number of its group times this, and then its number in the group. Both count from 1.</summary>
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
            HeroButton button = heroBtn[heroCount++];
            HeroImage? group = heroImgs.ElementAtOrDefault((hero.unit.id / InGroup) - 1);
            button.SetHero(hero, group?.img.ElementAtOrDefault((hero.unit.id % InGroup) - 1));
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

/// <summary>A hero on the plain screen. A press turns the button off, and it stays so at present, since nothing casts the skill.</summary>
public sealed class HeroButton : Component
{
    public Button btn;
    public Picture btnImg;
    public Picture hpGauge;
    public Picture coolGauge;

    /// <summary>The seconds from <see cref="SkillCast"/> until the button works again.</summary>
    public float coolTime;

    [State]
    public Tov_Soldier_Hero? hero;

    public void SetHero(Tov_Soldier_Hero hero, Sprite? face)
    {
        this.hero = hero;
        btnImg.Sprite = face;
        btn.Interactable = true;
    }

    /// <summary>Empties the gauge and fills it again, and then turns the button on. Nothing calls it at present.</summary>
    public void SkillCast() => StartRoutine(Recharge.Run(coolGauge, btn, coolTime, from: 0));

    public void Reset()
    {
        StopRoutines();
        hero = null;
        btn.Interactable = false;
    }

    protected override void OnStarted() => btn.Click.Add(() => btn.Interactable = false);

    protected override void OnUpdate()
    {
        if (hero.Exists())
        {
            hpGauge.Fill = hero.status.health / Math.Max(1, hero.MaxHp());
        }
    }
}

/// <summary>Lets a hero cast at once, whatever its charge.</summary>
public sealed class SkillButton : Component
{
    public Button btn;
    public Picture skillCoolImg;

    /// <summary>The seconds until the button works again.</summary>
    public float coolTime;

    [State]
    public Tov_Soldier_Hero? hero;

    protected override void OnStarted() => btn.Click.Add(Cast);

    private void Cast()
    {
        if (hero.Exists())
        {
            hero.CastSkill();
            btn.Interactable = false;
            StartRoutine(Recharge.Run(skillCoolImg, btn, coolTime, from: 1));
        }
    }
}

/// <summary>A gauge that runs from one end to the other; then its button works again.</summary>
internal static class Recharge
{
    /// <param name="gauge">The gauge.</param>
    /// <param name="button">Its button.</param>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="from">0 for a gauge that fills, 1 for one that empties.</param>
    public static IEnumerator<Wait> Run(Picture gauge, Button button, float seconds, float from)
    {
        for (float passed = 0; passed < seconds; passed += gauge.Stage.Clock.Delta)
        {
            gauge.Fill = MathF.Abs(from - (passed / seconds));
            yield return Wait.Frame;
        }

        gauge.Fill = 1 - from;
        button.Interactable = true;
    }
}
