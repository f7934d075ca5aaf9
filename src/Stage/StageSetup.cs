namespace Stagecraft;

/// <summary>How a stage is set up.</summary>
public sealed record StageSetup
{
    /// <summary>The folder of the built content, or null for a stage without content.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The folder of the player's files, or null to keep them in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The seed of all chance, with which a run can be repeated. Without one each run has its own.</summary>
    public int? Seed { get; init; }

    /// <summary>
    /// Whether a test, a tour or the gallery plays. Time-outs in real time are then so long that a busy machine doesn't reach them.
    /// </summary>
    public bool IsScripted { get; init; }

    /// <summary>
    /// The real seconds for which the run's first request waits at least for its answer. The machine is still busy with the start then.
    /// </summary>
    public float FirstTimeOut { get; init; }

    /// <summary>How long to wait in real time for something that a player would wait that many seconds for.</summary>
    public TimeSpan TimeOut(float seconds) => TimeSpan.FromSeconds(IsScripted ? Math.Max(seconds, OutsideWork.Patience) : seconds);
}
