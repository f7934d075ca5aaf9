using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Gives the picture on its object the colour of a tower's roofs or sky whenever it is shown.</summary>
public sealed class TowerTint : Component
{
    // The colours of the five towers, in the order of their numbers.
    private static readonly string[] Roofs = ["#5FA883", "#D4574A", "#F2B63E", "#4A8FCB", "#8A68C4"];
    private static readonly string[] Skies = ["#8CC5E3", "#E8926A", "#F3D391", "#7CC9CC", "#4B4179"];

    public Part part;

    /// <summary>The tower's number, counted from 0, or -1 for the one that the player has chosen.</summary>
    public int tower = -1;

    public enum Part
    {
        Roof,
        Sky,
    }

    protected override void OnEnabled()
    {
        string[] colours = part == Part.Roof ? Roofs : Skies;
        Get<Picture>()!.Colour = Colour.Parse(colours[tower < 0 ? Tov_UserInfo.Instance.topManager.SelectTowerType : tower]);
    }
}
