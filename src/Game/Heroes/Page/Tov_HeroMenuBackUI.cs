namespace Hollin.TovRPG;

/// <summary>The theatre on the hero's page.</summary>
public sealed class Tov_HeroMenuBackUI : HeroFigure
{
    public void SetHero(int heroId) => Show(heroId);

    /// <summary>The hero enters anew when the page opens again.</summary>
    protected override void OnDisabled() => Clear();
}
