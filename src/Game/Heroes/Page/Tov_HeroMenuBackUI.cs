using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The theatre on the hero's page.</summary>
public sealed class Tov_HeroMenuBackUI : HeroFigure
{
    public void SetHero(int heroId) => Show(heroId);

    /// <summary>Brings the hero on stage, one frame later.</summary>
    public IEnumerator<Wait> LoadHero(int heroId)
    {
        yield return Wait.Frame;
        SetHero(heroId);
    }

    public void DeleteHero() => Clear();

    /// <summary>The hero enters anew when the page opens again.</summary>
    protected override void OnDisabled() => DeleteHero();
}
