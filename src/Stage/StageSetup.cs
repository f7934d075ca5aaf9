namespace Stagecraft;

/// <summary>How a stage is set up.</summary>
public sealed record StageSetup
{
    /// <summary>The folder of the built content, or null for a stage without content.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The folder of the player's files, or null to keep them in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Makes chance repeatable.</summary>
    public int? Seed { get; init; }

    /// <summary>Played by a test, a tour or the gallery. Time-outs in real time are then so long that a busy machine doesn't reach them.</summary>
    public bool IsScripted { get; init; }

    /// <summary>The shortest time-out, in real seconds. A server that shares the machine with the game needs more time when the machine is slow; if it has ended, the system says so at once.</summary>
    public float ShortestTimeOut { get; init; }

    /// <summary>How long to wait in real time for something that a player would wait that many seconds for.</summary>
    public TimeSpan TimeOut(float seconds) => TimeSpan.FromSeconds(Math.Max(seconds, IsScripted ? OutsideWork.Patience : ShortestTimeOut));
}
