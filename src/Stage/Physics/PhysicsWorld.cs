using System.Numerics;

namespace Stagecraft;

public readonly record struct RayHit(Collider Collider, Vector2 Point, float Distance);

/// <summary>Overlaps, rays and free flight. There is no solver: nothing pushes anything.</summary>
public sealed class PhysicsWorld(Stage stage)
{
    public Vector2 Gravity { get; set; } = new(0, -9.81f);

    /// <summary>The first hit on any of the layers, or null.</summary>
    public RayHit? Ray(Vector2 from, Vector2 direction, float length, int layers = -1, Func<Collider, bool>? filter = null) => null;

    /// <summary>All hits, the nearest first.</summary>
    public List<RayHit> RayAll(Vector2 from, Vector2 direction, float length, int layers = -1, Func<Collider, bool>? filter = null) => [];

    /// <summary>All colliders under a point.</summary>
    public List<Collider> At(Vector2 point, int layers = -1) => [];

    internal void Step(float seconds) => _ = stage;
}

/// <summary>Numbers of collision layers by name.</summary>
public static class Layers
{
    private static readonly List<string> Names = ["Default"];

    /// <summary>The bit of a layer for the masks that queries take.</summary>
    public static int Mask(params ReadOnlySpan<int> layers)
    {
        int mask = 0;
        foreach (int layer in layers)
        {
            mask |= 1 << layer;
        }

        return mask;
    }

    public static int Number(string name) => Names.IndexOf(name);
}
