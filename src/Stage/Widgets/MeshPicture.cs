using System.Numerics;

namespace Stagecraft;

/// <summary>Draws triangles as a piece of the interface, in units around the pivot.</summary>
public sealed class MeshPicture : Graphic
{
    [Field]
    public Sprite? Sprite { get; set; }

    [Field]
    public List<Vector2> Points { get; set; } = [];

    /// <summary>For each point its place on the sprite: 0 0 is the lower left corner.</summary>
    [Field]
    public List<Vector2> TexturePoints { get; set; } = [];

    /// <summary>Three numbers for each triangle: the indices of its corners in <see cref="Points"/>.</summary>
    [Field]
    public List<int> Triangles { get; set; } = [];
}
