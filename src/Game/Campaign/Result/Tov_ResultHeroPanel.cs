using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A hero of the squad after a victory, with what it learnt.</summary>
public sealed class Tov_ResultHeroPanel : Component
{
    private const int FillFrames = 20;
    private const float HeroScale = 0.8f;

    /// <summary>The last grade; beyond it a hero is overpowered.</summary>
    private const int TopGrade = 4;

    public Node heroPos;

    /// <summary>Experience within the level before the battle.</summary>
    public Picture expGauge;

    public Picture getExpGauge;
    public Text level;
    public Text getExp;

    [State]
    public Node? levelupEff;

    [State]
    public Node? heroObject;

    [State]
    public int getExpValue;

    /// <summary>Where the gauge goes; may pass 1.</summary>
    [State]
    public float heroExp;

    /// <summary>The level at which the hero's grade ends.</summary>
    [State]
    public float heroMaxLevel;

    [State]
    public Tov_InvenHeroData? heroData;

    public void SetHero(Tov_InvenHeroData hero, int exp)
    {
        Reset();
        heroData = hero;
        getExpValue = exp;
        ShowModel(hero.heroId);
        ShowLevel(hero.level + 1);
        heroExp = 0;
        int band = Math.Max(Tov_Data.Instance.HeroLevelGrade(hero.level), hero.grade);
        PromotionInfo.Param? row = Tov_Data.Instance.GetPromotionParam(hero.worth, 0);
        float perLevel = Math.Max(1, row?.getExp.ElementAtOrDefault(band) ?? 1);
        heroMaxLevel = row?.maxLevel.ElementAtOrDefault(band) ?? 0;
        if (hero.isGradeUp || heroMaxLevel - 1 <= hero.level)
        {
            expGauge.Fill = 1;
            getExpGauge.Fill = 0;
            getExp.Value = "+0";
            return;
        }

        float now = hero.exp - (perLevel * hero.level);
        expGauge.Fill = getExpGauge.Fill = now / perLevel;
        getExp.Value = $"+{exp}";
        heroExp = (now + exp) / perLevel;
    }

    public void FillGauge(int getExp)
    {
        if (heroExp > 0)
        {
            StartRoutine(FillGaugeAnim(expGauge.Fill, heroExp));
        }
    }

    /// <summary>Takes the same time whatever the gain.</summary>
    public IEnumerator<Wait> FillGaugeAnim(float exp, float next)
    {
        float step = (next - exp) / FillFrames;
        for (int frame = 0; frame < FillFrames; frame++)
        {
            exp += step;
            if (exp > 1)
            {
                StartRoutine(LevelUpAnim());
                if (heroMaxLevel <= heroData!.level + 2)
                {
                    getExpGauge.Fill = 1;
                    EndGrade(heroData);
                    yield break;
                }

                expGauge.Fill = 0;
                exp--;
            }

            getExpGauge.Fill = exp;
            yield return Wait.Frame;
        }

        heroData!.exp += getExpValue;
    }

    public IEnumerator<Wait> LevelUpAnim()
    {
        levelupEff?.SetActive(true);
        yield return Wait.Seconds(0.5f);
        heroData!.level++;
        ShowLevel(heroData.level + 1);
    }

    public void Reset()
    {
        heroObject?.Destroy();
        heroObject = null;
        levelupEff?.SetActive(false);
    }

    private static void EndGrade(Tov_InvenHeroData hero)
    {
        if (hero.grade == TopGrade)
        {
            hero.isOverPower = true;
            hero.overpower = 0;
        }
        else
        {
            hero.isGradeUp = true;
        }
    }

    private void ShowLevel(int value) => level.Value = value.ToString("00", CultureInfo.InvariantCulture);

    private void ShowModel(int heroId)
    {
        heroObject = Tov_AssetLoader.Instance.InstantiateFromFile("hero", heroId.ToString(CultureInfo.InvariantCulture), heroPos);
        if (heroObject != null)
        {
            heroObject.LocalScale *= HeroScale;
            HeroPortrait.Strike(heroObject, "victory");
        }
    }
}
