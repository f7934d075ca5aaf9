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

    /// <summary>The gauge of the experience within the level before the battle, and the one that shows the gain behind it.</summary>
    public Picture expGauge, getExpGauge;

    public Text level;
    public Text getExp;

    /// <summary>The effect that celebrates a new level.</summary>
    [State]
    public Node? levelupEff;

    /// <summary>The hero's figure.</summary>
    [State]
    public Node? heroObject;

    /// <summary>The experience that the battle has brought.</summary>
    [State]
    public int getExpValue;

    /// <summary>
    /// The fill to which the gauge runs. Each level gained adds 1 to it. It is 0 for a hero who was at the end of the grade already and gains nothing.
    /// </summary>
    [State]
    public float heroExp;

    /// <summary>The level at which the hero's grade ends.</summary>
    [State]
    public float heroMaxLevel;

    [State]
    public Tov_InvenHeroData? heroData;

    /// <summary>The level on the label, counted from 1, while the hero's record is already further.</summary>
    private int shownLevel;

    /// <summary>The number of levels that the hero has gained.</summary>
    private int levelsToShow;

    /// <summary>Credits the experience at once, so that leaving early loses nothing. The gauge shows it afterwards.</summary>
    public void SetHero(Tov_InvenHeroData hero, int exp)
    {
        Reset();
        heroData = hero;
        getExpValue = exp;
        ShowModel(hero.heroId);
        ShowLevel(hero.level + 1);
        HeroGrowth before = hero.Growth;
        heroMaxLevel = before.MaxLevel;
        expGauge.Fill = before.Fill;
        getExpGauge.Fill = before.IsAtCap ? 0 : before.Fill;
        getExp.Value = Format.Gain(before.IsAtCap ? 0 : exp);
        levelsToShow = hero.GainExp(exp);
        heroExp = before.IsAtCap ? 0 : levelsToShow + (hero.Growth.IsAtCap ? 0 : hero.Growth.Fill);
    }

    /// <summary>Lets the gauge run to its new fill.</summary>
    /// <param name="getExp">Isn't used, since <see cref="SetHero"/> has worked out the fill.</param>
    public void FillGauge(int getExp)
    {
        if (heroExp > 0)
        {
            StartRoutine(FillGaugeAnim(expGauge.Fill, heroExp));
        }
    }

    /// <summary>Lets the gauge run from one fill to another, always in the same time. Each whole number on the way is a level.</summary>
    /// <param name="exp">The fill at the beginning.</param>
    /// <param name="next">The fill at the end.</param>
    public IEnumerator<Wait> FillGaugeAnim(float exp, float next)
    {
        int levels = 0;
        for (int frame = 1; frame <= FillFrames; frame++)
        {
            float amount = frame == FillFrames ? next : float.Lerp(exp, next, (float)frame / FillFrames);
            while (levels < Math.Min((int)amount, levelsToShow))
            {
                levels++;
                expGauge.Fill = 0;
                StartRoutine(LevelUpAnim());
            }

            // A hero at the end of its grade has a full gauge.
            bool isDone = levels == levelsToShow && heroData!.Growth.IsAtCap;
            getExpGauge.Fill = isDone ? 1 : amount - levels;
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
}
