using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The places of one side's units when they were first asked for in a frame. They are sorted from left to right, so that the nearest unit to a place
/// is found without looking at all of them.
/// </summary>
internal sealed class SideRoster
{
    /// <summary>Units with this <see cref="Score"/> or a higher one are too far away to be targets. The distance is about 129 world units.</summary>
    private const float OutOfSight = 10000;

    private readonly List<Tov_Soldier> units = [];
    private Vector2[] places = [];

    /// <summary>The indices in <see cref="units"/>, sorted so that the units stand from left to right.</summary>
    private int[] order = [];

    /// <summary>The x of each unit in <see cref="order"/>.</summary>
    private float[] across = [];

    // The frame in which the units were listed last, and how many objects there were then.
    private long frame = -1;
    private int listed;

    /// <summary>The units: first soldiers, then heroes.</summary>
    public IReadOnlyList<Tov_Soldier> Units => units;

    /// <summary>The middle of the units, as <see cref="Tov_UnitManager.GetCenterOfUnits(Tov_SideLayer)"/> gives it.</summary>
    public Vector2 Centre { get; private set; }

    /// <summary>
    /// The score by which targets are compared: the nearest has the lowest. The factor matters only for the limits of a search, and for how far a healer looks
    /// beyond a friend.
    /// </summary>
    public static float Score(Vector2 way) => 0.6f * way.LengthSquared();

    /// <summary>Lists the units anew, unless that was done in this frame and there are still as many.</summary>
    public void Refresh(long currentFrame, List<Node> soldiers, List<Node> heroes)
    {
        int count = soldiers.Count + heroes.Count;
        if (frame == currentFrame && listed == count)
        {
            return;
        }

        frame = currentFrame;
        listed = count;
        units.Clear();
        if (places.Length < count)
        {
            places = new Vector2[count * 2];
            order = new int[count * 2];
            across = new float[count * 2];
        }

        Vector2 sum = AddAll(soldiers) + AddAll(heroes);
        Centre = count == 0 ? Vector2.Zero : sum / count;
        Array.Sort(across, order, 0, units.Count);
    }

    /// <summary>
    /// The nearest unit that can be fought. Of equally near ones it is the first in the list. The search goes from the place to both sides, and ends
    /// when all others are further away across the field alone.
    /// </summary>
    public Tov_Soldier? Nearest(Vector2 place)
    {
        int right = Array.BinarySearch(across, 0, units.Count, place.X);
        right = right < 0 ? ~right : right;
        int left = right - 1;
        float best = OutOfSight;
        int found = -1;
        while (left >= 0 || right < units.Count)
        {
            float toLeft = left >= 0 ? place.X - across[left] : float.PositiveInfinity;
            float toRight = right < units.Count ? across[right] - place.X : float.PositiveInfinity;
            float leastAcross = Math.Min(toLeft, toRight);
            if (Score(new Vector2(leastAcross, 0)) > best)
            {
                break;
            }

            // The next one to look at is on the side where the search has come less far.
            int candidate;
            if (toLeft < toRight)
            {
                candidate = order[left];
                left--;
            }
            else
            {
                candidate = order[right];
                right++;
            }

            float score = Score(places[candidate] - place);
            bool isNearer = score < best || (score == best && candidate < found);
            if (isNearer && units[candidate].CanBeFought)
            {
                best = score;
                found = candidate;
            }
        }

        return found < 0 ? null : units[found];
    }

    /// <summary>Adds units to the lists, and gives the sum of their places.</summary>
    private Vector2 AddAll(List<Node> nodes)
    {
        Vector2 sum = default;
        foreach (Node node in nodes)
        {
            if (!node.Exists() || node.Get<Tov_Soldier>() is not { } soldier)
            {
                continue;
            }

            Vector2 place = node.Position;
            sum += place;
            int number = units.Count;
            places[number] = place;
            order[number] = number;
            across[number] = place.X;
            units.Add(soldier);
        }

        return sum;
    }
}
