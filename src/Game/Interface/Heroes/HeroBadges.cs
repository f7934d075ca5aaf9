using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The signs of rank and element, which equipment has too, and of a hero's gender, grade and overpower.</summary>
public static class HeroBadges
{
    /// <param name="rank">Counted from 0.</param>
    public static Sprite? Rank(int rank) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"UI_Rare_big{rank:00}");

    /// <param name="element">Counted from 0.</param>
    public static Sprite? Element(int element) => Tov_AssetLoader.Instance.GetSpriteFromFile("heroicon", $"UI_Element{element:00}");

    /// <summary>The sign of a man or a woman. Leader skills that help only one of them bear it, too.</summary>
    public static Sprite? Gender(int heroId)
    {
        bool isWoman = Tov_Data.Instance.GetHeroParam(heroId)?.gender == (int)Tov_Gender.FEMALE;
        return Tov_AssetLoader.Instance.GetSpriteFromFile("interface", isWoman ? "mark/sisters" : "mark/brothers");
    }

    /// <param name="grade">The number of stars.</param>
    public static Sprite? Stars(int grade) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"UI_Star_B{grade:00}");

    /// <summary>Shows the sign of an overpower step, or hides the picture for step 0.</summary>
    public static void ShowOverpower(Picture picture, int step)
    {
        picture.Node.SetActive(step > 0);
        if (step > 0)
        {
            picture.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("heroicon", $"UI_OP_b{step - 1:00}");
        }
    }
}
