using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Points to a hero out of view. No screen has such arrows at present.</summary>
public sealed class Tov_NaviArrowHero : Component
{
    public Picture heroIcon;

    /// <summary>Shows the hero's smallest portrait.</summary>
    public void SetHero(int heroId) => heroIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("heroicon", $"{heroId}_7");
}
