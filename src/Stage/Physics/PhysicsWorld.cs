using System.Numerics;

namespace Stagecraft;

/// <summary>The first collider that a ray meets, with the place and the distance.</summary>
public readonly record struct RayHit(Collider Collider, Vector2 Point, float Distance);

/// <summary>Overlaps, rays and free flight. There is no solver: nothing pushes anything.</summary>
public sealed class PhysicsWorld
{
    private readonly List<Collider>[] byLayer = new List<Collider>[Layers.Count];
    private readonly List<Body> bodies = [];
    private readonly Touches touches = new();
    private readonly Stage stage;

    /// <summary>The value of <see cref="Stage.LayerChanges"/> when the colliders were last sorted by their layers.</summary>
    private int seenChanges;

    internal PhysicsWorld(Stage stage)
    {
        this.stage = stage;
        for (int i = 0; i < Layers.Count; i++)
        {
            byLayer[i] = [];
        }
    }

    public Vector2 Gravity { get; set; } = new(0, -9.81f);

    /// <summary>The first hit, or null.</summary>
    /// <param name="from">Where the ray begins.</param>
    /// <param name="direction">Of any length but 0.</param>
    /// <param name="length">How far the ray goes.</param>
    /// <param name="layers">The layers that it can hit, by <see cref="Layers.Mask"/>. Without them it can hit all.</param>
    /// <param name="filter">Says whether a collider counts.</param>
    public RayHit? Ray(Vector2 from, Vector2 direction, float length, int layers = -1, Func<Collider, bool>? filter = null)
    {
        Vector2 way = Vector2.Normalize(direction);
        Collider? first = null;
        float distance = length;
        for (int layer = 0; layer < Layers.Count; layer++)
        {
            if ((layers & (1 << layer)) == 0)
            {
                continue;
            }

            foreach (Collider collider in CollidersOn(layer))
            {
                // Of several at the same distance the first one counts.
                if (collider.Shape.Meet(from, way, distance) is not { } hit || (first != null && hit >= distance))
                {
                    continue;
                }

                if (filter == null || filter(collider))
                {
                    first = collider;
                    distance = hit;
                }
            }
        }

        return first == null ? null : new RayHit(first, from + (way * distance), distance);
    }

    /// <summary>Moves the bodies and tells of touches. Nothing happens while the game stands still.</summary>
    internal void Step(float seconds)
    {
        if (seconds <= 0)
        {
            return;
        }

        for (int i = 0; i < bodies.Count; i++)
        {
            bodies[i].Fly(seconds, Gravity);
        }

        touches.Update();
    }

    internal void Add(Collider collider)
    {
        collider.ListedLayer = Math.Clamp(collider.Node.Layer, 0, Layers.Count - 1);
        byLayer[collider.ListedLayer].Add(collider);
        touches.Add(collider);
    }

    internal void Remove(Collider collider)
    {
        byLayer[collider.ListedLayer].Remove(collider);
        touches.Remove(collider);
    }

    internal void Add(Body body) => bodies.Add(body);

    internal void Remove(Body body) => bodies.Remove(body);

    /// <summary>The colliders of a layer. Those whose nodes have changed their layer are moved to the new one first.</summary>
    private List<Collider> CollidersOn(int layer)
    {
        if (stage.LayerChanges != seenChanges)
        {
            seenChanges = stage.LayerChanges;
            SortByLayer();
        }

        return byLayer[layer];
    }

    private void SortByLayer()
    {
        foreach (List<Collider> list in byLayer)
        {
            for (int i = list.Count - 1; i >= 0; i--)
            {
                Collider collider = list[i];
                int layer = Math.Clamp(collider.Node.Layer, 0, Layers.Count - 1);
                if (layer != collider.ListedLayer)
                {
                    list.RemoveAt(i);
                    collider.ListedLayer = layer;
                    byLayer[layer].Add(collider);
                }
            }
        }
    }
}
