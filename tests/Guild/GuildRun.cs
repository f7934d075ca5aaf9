namespace Tests.Guilds;

/// <summary>Ways into the guild's screens, as parts of a tour. "gone toWorld" waits until the curtain between two menus has opened.</summary>
internal static class GuildRun
{
    /// <summary>Goes from the lobby to the guild's hub.</summary>
    public const string ToHub = """
        tap world
        wait guild
        gone toWorld
        tap guild
        wait hallDoor
        gone busy
        """;

    /// <summary>Waits until the next page is there and nothing is asked for any more.</summary>
    public const string Settle = """
        sleep 0.6
        gone toWorld
        gone busy
        """;

    /// <summary>Goes from the lobby through one of the doors in the guild's hub.</summary>
    public static string Enter(string door) => $"""
        {ToHub}
        tap {door}
        {Settle}
        """;
}
