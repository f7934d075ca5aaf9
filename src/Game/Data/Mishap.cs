using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Something that has gone wrong around the game and that the player must read, in whatever scene.</summary>
/// <param name="Key">The key of its text.</param>
/// <param name="Detail">A file, a folder or an address, shown below the text.</param>
/// <param name="OnRead">
/// Runs when the player has read it. A mishap that comes several times in a row shows only once, but one that has another action counts as another mishap.
/// </param>
/// <param name="Value">What the text has in place of a "#".</param>
public sealed record Mishap(string Key, string Detail = "", Action? OnRead = null, string Value = "")
{
    private static readonly ConditionalWeakTable<Stage, ConcurrentQueue<Mishap>> Queues = [];

    /// <summary>The keys of all mishaps of a run.</summary>
    private static readonly ConditionalWeakTable<Stage, ConcurrentBag<string>> Keys = [];

    /// <summary>The mishaps of which the player hasn't been told yet.</summary>
    public static ConcurrentQueue<Mishap> Waiting(Stage stage) => Queues.GetOrCreateValue(stage);

    /// <summary>Its text in the player's language, without the detail.</summary>
    public string Text => Tov_Language.STR_Optional(Key, Value);

    /// <summary>Whether the player has been told of such a mishap in this run, or is about to be.</summary>
    public static bool IsKnown(Stage stage, string key) => Keys.GetOrCreateValue(stage).Contains(key);

    /// <summary>Queues the mishap, which the game then shows to the player. Any thread may call it.</summary>
    public void Tell(Stage stage)
    {
        Keys.GetOrCreateValue(stage).Add(Key);
        Waiting(stage).Enqueue(this);
    }
}
