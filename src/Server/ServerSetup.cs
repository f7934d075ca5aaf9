namespace Hollin.TovRPG.Server;

/// <summary>The settings of a server. All of them have defaults.</summary>
public sealed record ServerSetup
{
    /// <summary>The port on 127.0.0.1. For 0 the server takes any free one.</summary>
    public int Port { get; init; }

    /// <summary>The folder of the database, or null to keep it in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>
    /// The folder of the built packages, or null for a server without content. The server reads the game's tables from them, and clients can fetch them.
    /// </summary>
    public string? ContentFolder { get; init; }

    /// <summary>The name and the password that requests must have for HTTP Basic authentication, in Base64. The client's own default is the same.</summary>
    public string Credential { get; init; } = "Y2xpZW50OnRv";

    /// <summary>The source of date and time.</summary>
    public Func<DateTime> Calendar { get; init; } = static () => DateTime.Now;

    /// <summary>Runs, on any thread, with what the player must be told about the save.</summary>
    public Action<Mishap>? Tell { get; init; }

    /// <summary>Makes the server's random numbers repeatable.</summary>
    public int? Seed { get; init; }
}
