using Microsoft.Extensions.Configuration;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The settings of a server that runs by itself. A setting on the command line counts before one in the environment, and that before one in
/// appsettings.json.
/// </summary>
internal static class ServerOptions
{
    public const string Help = """
        dotnet run --project src/Server [-- OPTIONS]

          --port N            listens on this port of 127.0.0.1; without it, on a free one
          --data FOLDER       keeps the players there; without it, nothing outlives the run
          --content FOLDER    plays by the packages there; without it, by those that were built last
          --credential TEXT   is what clients have to send; without it, both sides use the same default

        Each can also stand in the environment, as TOV_PORT and so on, or in appsettings.json.
        """;

    private static readonly string[] Names = ["port", "data", "content", "credential"];

    /// <summary>Reads the settings. A wrong one throws an ArgumentException with a sentence for the person who has started the server.</summary>
    public static ServerSetup Read(string[] arguments)
    {
        // Unknown names are refused. Otherwise a misspelt --data would start a server that forgets its players.
        for (int i = 0; i < arguments.Length; i++)
        {
            string[] option = arguments[i].Split('=', 2);
            if (!option[0].StartsWith("--", StringComparison.Ordinal) || !Names.Contains(option[0][2..]))
            {
                throw new ArgumentException($"There is no option {option[0]}.");
            }

            // Without a "=" the value is the next word.
            if (option.Length == 1)
            {
                i++;
                if (i == arguments.Length)
                {
                    throw new ArgumentException($"{option[0]} needs a value.");
                }
            }
        }

        IConfiguration settings = Gather(arguments);
        var standard = new ServerSetup();
        return standard with
        {
            Port = settings["port"] is { } port ? PortOf(port) : standard.Port,
            DataFolder = settings["data"],
            ContentFolder = settings["content"] is { } content ? ExistingFolder(content) : BuiltContent(),
            Credential = settings["credential"] ?? standard.Credential,
        };
    }

    private static IConfiguration Gather(string[] arguments)
    {
        string file = Path.GetFullPath("appsettings.json");
        try
        {
            return new ConfigurationBuilder().AddJsonFile(file, optional: true).AddEnvironmentVariables("TOV_").AddCommandLine(arguments).Build();
        }
        catch (InvalidDataException fault)
        {
            throw new ArgumentException($"The settings in {file} can't be read: {fault.GetBaseException().Message}", fault);
        }
    }

    private static int PortOf(string text) =>
        ushort.TryParse(text, out ushort port) ? port : throw new ArgumentException($"There is no port {text}.");

    private static string ExistingFolder(string folder) =>
        Directory.Exists(folder) ? folder : throw new ArgumentException($"There is no folder {folder}.");

    /// <summary>The folder that the content builder has written last, if the server runs from a copy of the project.</summary>
    private static string BuiltContent()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string content = Path.Combine(folder.FullName, "build", "content");
            if (Directory.Exists(content))
            {
                return content;
            }
        }

        throw new ArgumentException("The game's packages are not built. --content can name others.");
    }
}
