using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The picture and the button of a hero slot.</summary>
public sealed class Tov_InGamUI_HeroButton : Component
{
    public Picture btnImg;
    public Button btn;

    // What a hero's card shows beside its face; each may be missing.
    public Picture? frame;
    public Picture? frameBack;
    public Picture? element;
    public Picture? skill;

    public void SetHero(int heroId, int grade, int level, int overpower)
    {
        Tov_AssetLoader assets = Tov_AssetLoader.Instance;
        SetHeroImg(assets.GetSpriteFromFile("heroicon", $"{heroId}_1"));
        Show(skill, assets.GetSpriteFromFile("skillicon", $"skillactive_{heroId}"));
        if (Tov_Data.Instance.GetHeroParam(heroId) is { } row)
        {
            string rarity = Rarities[Math.Clamp(row.worth - 1, 0, Rarities.Length - 1)];
            Show(frame, assets.GetSpriteFromFile("interface", $"frame-{rarity}"));
            Show(frameBack, assets.GetSpriteFromFile("interface", $"frame-{rarity}-back"));
            Show(element, assets.GetSpriteFromFile("heroicon", $"UI_Element{row.nation - 1:00}"));
        }
    }

    public void SetHeroImg(Sprite? sprite) => Show(btnImg, sprite);

    public void SetEnable(bool enable)
    {
        btn.IsOn = enable;
        btn.Interactable = enable;
    }

    /// <summary>The press area over the button was let go.</summary>
    public void Release()
    {
        if (btn.IsUsable)
        {
            btn.Press();
        }
    }

    public void SetGray(bool on) => btnImg.IsGrey = on;

    /// <summary>By worth, the lowest first.</summary>
    private static string[] Rarities { get; } = ["d", "c", "b", "a", "s", "s-plus"];

    private static void Show(Picture? picture, Sprite? sprite)
    {
        if (picture != null && sprite != null)
        {
            picture.Sprite = sprite;
        }
    }
}
