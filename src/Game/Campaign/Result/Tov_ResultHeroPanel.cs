using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a hero of the squad after a victory, with the experience that the hero has gained.</summary>
public sealed class Tov_ResultHeroPanel : Component
{
    /// <summary>The number of frames in which the gauge runs to its new fill.</summary>
    private const int FillFrames = 20;

    /// <summary>The seconds from the beginning of the effect until the new level shows.</summary>
    private const float TimeToNewLevel = 0.5f;

    private const float HeroScale = 0.8f;

    public Node heroPos;

    /// <summary>
    /// Two gauges of the experience within the level: the one in front stays as it was before the battle until a new level begins, and the gain grows out from
    /// behind it.
    /// </summary>
    public Picture expGauge, getExpGauge;

    public Text level;
    public Text getExp;

    /// <summary>The effect that celebrates a new level.</summary>
    [State]
    public Node? levelupEff;

    /// <summary>The hero's figure.</summary>
    [State]
    public Node? heroObject;

    [State]
    public Tov_InvenHeroData? heroData;

    /// <summary>
    /// Where the gauge has to go: the number of levels that the hero has gained, plus the fill within the new one. 2.25 is two levels and a quarter. It is
    /// 0 for a hero who was at the end of the grade already and gains nothing.
    /// </summary>
    [State]
    public float heroExp;

    /// <summary>The level on the label, counted from 1. The hero's record is ahead of it until the gauge has run.</summary>
    private int shownLevel;

    /// <summary>Shows a hero as it was before the battle. Its record gets the experience at once, so that leaving early loses nothing.</summary>
    public void SetHero(Tov_InvenHeroData hero, int exp)
    {
        Reset();
        heroData = hero;
        getExpValue = exp;
        ShowModel(hero.heroId);
        ShowLevel(hero.level + 1);
        HeroGrowth before = hero.Growth;
        int levels = hero.GainExp(exp);
        expGauge.Fill = before.Fill;
        if (before.IsAtCap)
        {
            getExp.Value = Format.Gain(0);
            getExpGauge.Fill = 0;
            heroExp = 0;
        }
        else
        {
            getExp.Value = Format.Gain(exp);
            getExpGauge.Fill = before.Fill;
            heroExp = levels + (hero.Growth.IsAtCap ? 0 : hero.Growth.Fill);
        }
    }

    /// <summary>Lets the gauge run to where the hero's new experience takes it.</summary>
    public void FillGauge()
    {
        if (heroExp > 0)
        {
            StartRoutine(FillGaugeAnim(expGauge.Fill, heroExp));
        }
    }

    /// <summary>Lets the gauge run, always in the same time. At each whole number on its way it begins anew, and the hero rises by a level.</summary>
    /// <param name="exp">The fill at the beginning.</param>
    /// <param name="next">The number of levels on the way, plus the fill at the end.</param>
    public IEnumerator<Wait> FillGaugeAnim(float exp, float next)
    {
        int levels = 0;
        for (int frame = 1; frame <= FillFrames; frame++)
        {
            bool isLast = frame == FillFrames;
            float amount = isLast ? next : float.Lerp(exp, next, (float)frame / FillFrames);
            for (; levels < (int)amount; levels++)
            {
                // What the hero had before the battle belongs to the old level, so all of the new one is gain.
                expGauge.Fill = 0;
                StartRoutine(LevelUpAnim());
            }

            // A hero who has come to the end of its grade keeps a full gauge.
            getExpGauge.Fill = isLast && heroData!.Growth.IsAtCap ? 1 : amount - levels;
            yield return Wait.Frame;
        }
    }

    /// <summary>Celebrates a new level, and then writes it on the label.</summary>
    public IEnumerator<Wait> LevelUpAnim()
    {
        levelupEff?.SetActive(true);
        yield return Wait.Seconds(TimeToNewLevel);
        ShowLevel(shownLevel + 1);
    }

    /// <summary>Removes the hero's figure and the effect.</summary>
    public void Reset()
    {
        heroObject?.Destroy();
        heroObject = null;
        levelupEff?.SetActive(false);
    }

    private void ShowLevel(int value)
    {
        shownLevel = value;
        level.Value = Format.Level(value);
    }

    private void ShowModel(int heroId)
    {
        heroObject = Tov_AssetLoader.Instance.InstantiateFromFile("hero", heroId.ToString(CultureInfo.InvariantCulture), heroPos);
        if (heroObject != null)
        {
            heroObject.LocalScale *= HeroScale;
            HeroPortrait.Pose(heroObject, "victory");
        }
    }

    // The experience that the battle has brought, and the level at which the hero's grade ends. Reserved: nothing reads them.

    [State]
    public int getExpValue;

    public float heroMaxLevel => heroData?.Growth.MaxLevel ?? 0;
}
