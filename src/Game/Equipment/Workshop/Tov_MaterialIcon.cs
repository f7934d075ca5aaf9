using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The material that makes equipment of one rank, with a count. Its template is <c>menuui/material-icon</c>.</summary>
public sealed class Tov_MaterialIcon : Component
{
    public Picture matIcon, worth;
    public Text count;

    /// <summary>The tick that shows while there is enough for one piece.</summary>
    public Node selectObject;

    /// <summary>Fills the icon and hides its tick, which <see cref="Select"/> can then show.</summary>
    /// <param name="grade">The rank of the equipment that the material makes, counted from 0.</param>
    /// <param name="amount">The number below the picture.</param>
    public void SetIcon(int grade, int amount)
    {
        matIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"UI_Equip_Material{grade:00}");
        worth.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"UI_Equip_Rare{grade:00}");
        SetCount(amount);
        Select(false);
    }

    public void Select(bool on) => selectObject.SetActive(on);

    public void SetCount(int amount) => count.Value = Format.Number(amount);

    /// <summary>Whether <see cref="selectObject"/> shows. Reserved: nothing reads it.</summary>
    public bool isSelected => selectObject.ActiveSelf;
}
