using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Draws from the stage's random source, so that a battle can be repeated.</summary>
public static class Chance
{
    /// <summary>A random number from 0 to below 1.</summary>
    public static float Value => Stage.Current.Random.NextSingle();

    public static float Between(float least, float most) => least + ((most - least) * Value);

    /// <summary>A whole number from <paramref name="least"/> up to, but without, <paramref name="end"/>; equal bounds give that number.</summary>
    public static int Whole(int least, int end) => end <= least ? least : Stage.Current.Random.Next(least, end);

    /// <summary>A point within a ball of radius 1.</summary>
    public static Vector3 InBall()
    {
        Vector3 point;
        do
        {
            point = new Vector3(Between(-1, 1), Between(-1, 1), Between(-1, 1));
        }
        while (point.LengthSquared() > 1);

        return point;
    }
}
