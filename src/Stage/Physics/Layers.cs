namespace Stagecraft;

/// <summary>Collision layers by name. The program names its own at the start.</summary>
public static class Layers
{
    /// <summary>The number of layers: one for each bit of a mask.</summary>
    internal const int Count = 32;

    private static readonly string?[] Names = ["Default", .. new string?[Count - 1]];

    /// <summary>Gives a number its name, for templates and for <see cref="Number"/>.</summary>
    public static void Set(int number, string name) => Names[number] = name;

    /// <summary>The number of a layer, or -1 when there is none of that name.</summary>
    public static int Number(string name) => Array.IndexOf(Names, name);

    /// <summary>The bits of layers, for the masks that queries take.</summary>
    public static int Mask(params ReadOnlySpan<int> layers)
    {
        int mask = 0;
        foreach (int layer in layers)
        {
            mask |= 1 << layer;
        }

        return mask;
    }
}
