namespace Hollin.TovRPG;

/// <summary>The battle's way to the sound manager.</summary>
internal static class BattleSounds
{
    public static void Play(int id)
    {
    }

    /// <summary>What a hero calls out: "die", "drop".</summary>
    public static void Voice(string name, string model)
    {
    }
}
