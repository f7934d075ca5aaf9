using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Draws the isles where the map's table has land.</summary>
public sealed class Isles : Component
{
    /// <summary>A sprite for each isle. The template has the first, and the others are copies of it.</summary>
    public List<SpriteView> pieces = [];

    /// <summary>The pictures of the isles by the type of their cells, from <see cref="GuildWarMapData.FirstIsle"/> on.</summary>
    public Sprite[] looks = [];

    public void Show(Tov_MapCellManager sea) => pieces.ShowEach(sea.Isles(), (piece, isle) =>
    {
        piece.Sprite = looks[isle.Type - GuildWarMapData.FirstIsle];
        piece.Node.LocalPosition = isle.Middle;
    });
}
