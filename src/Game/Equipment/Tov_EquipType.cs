using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The kinds of equipment. The first four are also a hero's slots; as a filter, Other means all kinds.</summary>
public enum Tov_EquipType
{
    Sword,
    Armor,
    Helm,
    Ring,
    Other,
}

/// <summary>The small picture that tells which kind a list shows.</summary>
public static class EquipKinds
{
    /// <summary>
    /// The names of the pictures, in the order of <see cref="Tov_EquipType"/>: first the dark ones, which only hidden pictures have, and then those that are
    /// lit.
    /// </summary>
    private static readonly string[] strSortImageOff = ["UI_Menu82", "UI_Menu86", "UI_Menu80", "UI_Menu84", "UI_Menu78"];
    private static readonly string[] strSortImageOn = ["UI_Menu83", "UI_Menu87", "UI_Menu81", "UI_Menu85", "UI_Menu79"];

    /// <param name="pictures">In the order of <see cref="Tov_EquipType"/>.</param>
    /// <param name="kind">The one that shows, and is lit. The others are hidden, since they would look like buttons.</param>
    public static void Show(Picture[] pictures, int kind)
    {
        foreach ((int i, Picture picture) in pictures.Index())
        {
            picture.Node.SetActive(i == kind);
            string name = i == kind ? strSortImageOn[i] : strSortImageOff[i];
            picture.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", name);
        }
    }
}
