using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The second tab of a hero's page: the skills, and the overpower steps.</summary>
public sealed class Tov_HeroSkilInfo : Component
{
    /// <summary>The opacity of a step that the hero hasn't taken.</summary>
    private const float AheadAlpha = 0.4f;

    public HeroSkillBlock skills;

    /// <summary>The five steps. Those that the hero hasn't taken are grey.</summary>
    public Picture[] overPowerSteps = [];

    [State]
    public Tov_InvenHeroData heroData;

    public void SetInfo(Tov_InvenHeroData hero)
    {
        heroData = hero;
        SetHeroSkill(hero.heroId);
        SetOverpower();
    }

    public void SetHeroSkill(int heroId) => skills.Show(heroId, heroData.grade);

    public void SetOverpower()
    {
        foreach ((int i, Picture step) in overPowerSteps.Index())
        {
            step.IsGrey = i >= heroData.overpower;
            step.Colour = Colour.White.WithAlpha(step.IsGrey ? AheadAlpha : 1);
        }
    }

    /// <summary>Says how much attack and health the hero has gained in battle after a step, compared with a hero who has taken none.</summary>
    /// <param name="step">The step, counted from 1.</param>
    public void TellStep(int step)
    {
        (string attack, string health) = OverpowerGain.After(heroData.heroId, step);
        Popups.Toast($"+{step}: {Tov_Language.STR("value_overpower_step", attack, health)}");
    }
}
