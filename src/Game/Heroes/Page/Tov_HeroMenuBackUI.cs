using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The small theatre on a hero's page, in which the hero stands. It is empty while the page is closed.</summary>
public sealed class Tov_HeroMenuBackUI : HeroFigure
{
    public void SetHero(int heroId) => Show(heroId);

    /// <summary>Brings the hero on the stage, one frame later. Reserved: nothing calls it.</summary>
    public IEnumerator<Wait> LoadHero(int heroId)
    {
        yield return Wait.Frame;
        SetHero(heroId);
    }

    public void DeleteHero() => Clear();

    /// <summary>Removes the hero, who enters again when the page opens.</summary>
    protected override void OnDisabled() => DeleteHero();
}
