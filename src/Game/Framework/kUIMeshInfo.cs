using System.Numerics;
using Stagecraft;

/// <summary>Draws a mesh of its own on a screen. What its lists hold is drawn anew each frame.</summary>
public sealed class kUIMeshInfo : Component
{
    /// <summary>What the mesh is covered with.</summary>
    public Sprite? material;

    public List<Vector2> vertices = [];

    /// <summary>For each vertex its place on the sprite, from 0 0 in the lower left corner to 1 1.</summary>
    public List<Vector2> uv = [];

    /// <summary>Three vertices each, by their places in the list.</summary>
    public List<int> triangles = [];

    private MeshPicture picture = null!;

    protected override void OnStarted()
    {
        picture = Get<MeshPicture>() ?? Node.Add<MeshPicture>();
        picture.Sprite = material;
    }

    protected override void OnUpdate()
    {
        picture.Points = vertices;
        picture.TexturePoints = uv;
        picture.Triangles = triangles;
    }
}
