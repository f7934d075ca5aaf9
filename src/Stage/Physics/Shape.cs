using System.Numerics;

namespace Stagecraft;

/// <summary>An upright box with a round rim. For a circle the box has no size, and for a plain box the rim has none.</summary>
/// <param name="Centre">Its middle in the world.</param>
/// <param name="Half">Half the width and height of the box, without the rim.</param>
/// <param name="Rim">How far the shape reaches beyond the box on all sides.</param>
internal readonly record struct Shape(Vector2 Centre, Vector2 Half, float Rim)
{
    public Box Bounds => Box.Around(Centre, (Half + new Vector2(Rim)) * 2);

    /// <summary>The distance from the outline to the point. It is below 0 inside.</summary>
    private float Distance(Vector2 point)
    {
        Vector2 past = Vector2.Abs(point - Centre) - Half;
        float outside = Vector2.Max(past, Vector2.Zero).Length();
        if (outside > 0)
        {
            return outside - Rim;
        }

        float inside = Math.Min(0, Math.Max(past.X, past.Y));
        return inside - Rim;
    }

    public bool Overlaps(in Shape other)
    {
        Vector2 gap = Vector2.Max(Vector2.Abs(other.Centre - Centre) - Half - other.Half, Vector2.Zero);
        float rims = Rim + other.Rim;
        return gap.LengthSquared() <= rims * rims;
    }

    /// <summary>The distance after which a ray meets the shape, or null if it never does. A ray that begins inside meets it at once.</summary>
    /// <param name="from">Where the ray begins.</param>
    /// <param name="way">Its direction, with a length of 1.</param>
    /// <param name="length">How far it goes.</param>
    public float? Meet(Vector2 from, Vector2 way, float length)
    {
        if (Distance(from) <= 0)
        {
            return 0;
        }

        if (Rim == 0)
        {
            return MeetBox(from, way, Half, length);
        }

        // The shape is two crossed boxes and a circle at each corner.
        float? nearest = null;
        Take(MeetBox(from, way, Half + new Vector2(Rim, 0), length));
        Take(MeetBox(from, way, Half + new Vector2(0, Rim), length));
        for (int corner = 0; corner < 4; corner++)
        {
            var side = new Vector2((corner & 1) == 0 ? Half.X : -Half.X, (corner & 2) == 0 ? Half.Y : -Half.Y);
            Take(MeetCircle(from, way, Centre + side, length));
            if (Half == Vector2.Zero)
            {
                // The corners of a circle are all its centre.
                break;
            }
        }

        return nearest;

        void Take(float? hit)
        {
            if (hit is { } at && (nearest == null || at < nearest))
            {
                nearest = at;
            }
        }
    }

    /// <summary>The same for an upright box. The ray enters it when it has come between left and right as well as between bottom and top.</summary>
    private float? MeetBox(Vector2 from, Vector2 way, Vector2 half, float length)
    {
        const float Parallel = 1e-7f;
        float enter = 0;
        float leave = length;
        for (int axis = 0; axis < 2; axis++)
        {
            float start = from[axis] - Centre[axis];
            if (Math.Abs(way[axis]) < Parallel)
            {
                if (Math.Abs(start) > half[axis])
                {
                    return null;
                }

                continue;
            }

            float a = (-half[axis] - start) / way[axis];
            float b = (half[axis] - start) / way[axis];
            enter = Math.Max(enter, Math.Min(a, b));
            leave = Math.Min(leave, Math.Max(a, b));
        }

        return enter <= leave ? enter : null;
    }

    private float? MeetCircle(Vector2 from, Vector2 way, Vector2 centre, float length)
    {
        Vector2 to = centre - from;
        float along = Vector2.Dot(to, way);
        float awaySquared = to.LengthSquared() - (along * along);
        float insideSquared = (Rim * Rim) - awaySquared;
        if (insideSquared < 0)
        {
            return null;
        }

        // The ray is inside the circle for this long before it is nearest to the centre, and as long after it.
        float hit = along - MathF.Sqrt(insideSquared);
        return hit >= 0 && hit <= length ? hit : null;
    }
}
