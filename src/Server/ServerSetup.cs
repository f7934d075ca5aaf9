namespace Hollin.TovRPG.Server;

/// <summary>How a server is set up. Everything may be left out.</summary>
public sealed record ServerSetup
{
    /// <summary>On 127.0.0.1; 0 takes any free port.</summary>
    public int Port { get; init; }

    /// <summary>Where the database lies; null keeps it in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Where the built packages lie: the game's tables are read from them, and clients can fetch them.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>What the client's requests have to carry for HTTP Basic authentication: a name and a password, in Base64.</summary>
    public string Credential { get; init; } = "Y2xpZW50OnRv";

    /// <summary>Where date and time come from.</summary>
    public Func<DateTime> Calendar { get; init; } = static () => DateTime.Now;

    /// <summary>Hears, on any thread, what the player must be told about a damaged database.</summary>
    public Action<Mishap>? Tell { get; init; }

    /// <summary>Makes the server's random numbers repeatable.</summary>
    public int? Seed { get; init; }
}
