using System.Globalization;
using System.Numerics;
using Stagecraft;

/// <summary>Small helpers for screens and battles.</summary>
public static class kUtils
{
    /// <summary>Moves something. A coordinate of 0 means that it stays as it was, so this can't move anything to 0.</summary>
    public static void SetPosition(Node? t, float x, float y)
    {
        t?.Position = Replace(t.Position, x, y);
    }

    /// <summary>Red, green and blue from 0xRRGGBB.</summary>
    public static Colour HexColor(uint hexColor) =>
        new(((hexColor >> 16) & 0xFF) / 255f, ((hexColor >> 8) & 0xFF) / 255f, (hexColor & 0xFF) / 255f);

    /// <summary>Picks an index by chance. Each weight is rounded up to hundredths. The result is -1 if no weight is above 0.</summary>
    public static int RandomTable(float[] randList)
    {
        int[] weights = Array.ConvertAll(randList, static weight => Math.Max(0, (int)MathF.Ceiling(weight * 100)));
        int total = weights.Sum();
        if (total == 0)
        {
            return -1;
        }

        int pick = Stage.Current.Random.Next(total);
        int index = 0;
        while (pick >= weights[index])
        {
            pick -= weights[index];
            index++;
        }

        return index;
    }

    private static Vector2 Replace(Vector2 old, float x, float y) => new(x == 0 ? old.X : x, y == 0 ? old.Y : y);

    // The rest is reserved: nothing calls it.

    /// <summary>Does the same as <see cref="SetPosition"/> in the parent's coordinates.</summary>
    public static void SetLocalPosition(Node? t, float x, float y)
    {
        t?.LocalPosition = Replace(t.LocalPosition, x, y);
    }

    public static void AddPosition(Node? t, float x, float y)
    {
        t?.Position += new Vector2(x, y);
    }

    /// <summary>What the camera sees of the world.</summary>
    public static Box CameraBounds(Camera camera) => camera.View;

    /// <summary>Reads whole numbers that are separated by commas.</summary>
    public static int[] ToIntArray(string? arrayString) => string.IsNullOrEmpty(arrayString)
        ? []
        : [.. arrayString.Split(',').Select(static piece => int.Parse(piece, CultureInfo.InvariantCulture))];
}
