using System.Numerics;
using Stagecraft;

/// <summary>Draws a mesh of its own on a screen. What its lists hold is drawn anew each frame. Only a page for developers has one.</summary>
public sealed class kUIMeshInfo : Component
{
    /// <summary>The picture on the mesh.</summary>
    public Sprite? material;

    public List<Vector2> vertices = [];

    /// <summary>The place of each vertex on the picture, from (0, 0) in the lower left corner to (1, 1).</summary>
    public List<Vector2> uv = [];

    /// <summary>The triangles, each as three places in the list of vertices.</summary>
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
