using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The picture and the button of a hero slot.</summary>
public sealed class Tov_InGamUI_HeroButton : Component
{
    public Picture btnImg;
    public Button btn;

    /// <summary>The hero's card; <see cref="btnImg"/> is its portrait.</summary>
    public Tov_HeroIcon_F? heroIcon;

    /// <summary>The sign of the hero's active skill.</summary>
    public Picture? skill;

    public void SetHero(int heroId, int grade, int level, int overpower)
    {
        Show(skill, Tov_AssetLoader.Instance.GetSpriteFromFile("skillicon", $"skillactive_{heroId}"));
        if (heroIcon != null && Tov_Data.Instance.GetHeroParam(heroId) is { } row)
        {
            heroIcon.SetIcon(heroId, grade, level, overpower, worth: row.Rarity, attribute: row.Element);
            btnImg = heroIcon.heroIcon;
        }
    }

    /// <summary>Shows another portrait, if there is one. Reserved: no screen calls it.</summary>
    public void SetHeroImg(Sprite? sprite) => Show(btnImg, sprite);

    public void SetEnable(bool enable)
    {
        btn.IsOn = enable;
        btn.Interactable = enable;
    }

    private static void Show(Picture? picture, Sprite? sprite)
    {
        if (picture != null && sprite != null)
        {
            picture.Sprite = sprite;
        }
    }
}
