using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Points to a hero out of view. No screen has such arrows at present.</summary>
public sealed class Tov_NaviArrowHero : Component
{
    public Picture heroIcon;

    public void SetHero(int heroId) => heroIcon.Sprite = HeroPortrait.Smallest(heroId);
}
