using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Points to a hero out of view. Reserved: no screen has such arrows.</summary>
public sealed class Tov_NaviArrowHero : Component
{
    public Picture heroIcon;

    public void SetHero(int heroId) => heroIcon.Sprite = HeroPortrait.SmallOnDormantScreens(heroId);
}
