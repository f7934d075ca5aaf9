namespace Stagecraft;

/// <summary>How a stage is set up.</summary>
public sealed record StageSetup
{
    /// <summary>Where the built content lies; null for a stage without content.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Where the player's files lie; null keeps them in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Makes chance repeatable.</summary>
    public int? Seed { get; init; }
}
