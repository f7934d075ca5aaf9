using System.Numerics;
using Stagecraft;

/// <summary>Draws a mesh of its own on a screen. Its fields may change at any time. Only a page for developers has one.</summary>
public sealed class kUIMeshInfo : Component
{
    /// <summary>The picture on the mesh.</summary>
    public Sprite? material;

    /// <summary>The corners of the triangles, in units of the screen around the pivot.</summary>
    public List<Vector2> vertices = [];

    /// <summary>The place of each vertex on the picture, from (0, 0) in the lower left corner to (1, 1).</summary>
    public List<Vector2> uv = [];

    /// <summary>The triangles, each as three places in the list of vertices.</summary>
    public List<int> triangles = [];

    private MeshPicture picture = null!;

    protected override void OnStarted() => picture = Get<MeshPicture>() ?? Node.Add<MeshPicture>();

    protected override void OnUpdate()
    {
        picture.Sprite = material;
        picture.Points = vertices;
        picture.TexturePoints = uv;
        picture.Triangles = triangles;
    }
}
