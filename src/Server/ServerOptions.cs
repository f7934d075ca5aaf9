using System.CommandLine;
using Microsoft.Extensions.Configuration;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The settings of a server that runs by itself. A setting on the command line counts before one in the environment, and that before one in
/// appsettings.json.
/// </summary>
internal static class ServerOptions
{
    private static readonly Option<string> Port = new("--port") { HelpName = "N", Description = "Listens on this port of 127.0.0.1. Without it, on a free one." };

    private static readonly Option<string> Data = new("--data") { HelpName = "FOLDER", Description = "Keeps the players there. Without it, nothing outlives the run." };

    private static readonly Option<string> Content = new("--content")
    {
        HelpName = "FOLDER",
        Description = "Plays by the packages there. Without it, by those that were built last.",
    };

    private static readonly Option<string> Credential = new("--credential")
    {
        HelpName = "TEXT",
        Description = "What clients have to send. Without it, both sides use the same default.",
    };

    private static readonly RootCommand All = new("""
        Runs Tov's server alone.

        Each option can also stand in the environment, as TOV_PORT and so on, or in appsettings.json.
        """)
    {
        Port, Data, Content, Credential,
    };

    /// <summary>Reads the command line. If its <see cref="ParseResult.Action"/> isn't null, it asks for help or can't be understood, and the action answers.</summary>
    public static ParseResult Parse(string[] arguments) => All.Parse(arguments);

    /// <summary>Reads the settings. A wrong one throws an ArgumentException with a sentence for the person who has started the server.</summary>
    public static ServerSetup Read(ParseResult line)
    {
        IConfiguration settings = Gather();
        string? Find(Option<string> option) => line.GetValue(option) ?? settings[option.Name.TrimStart('-')];

        var standard = new ServerSetup();
        return standard with
        {
            Port = Find(Port) is { } port ? PortOf(port) : standard.Port,
            DataFolder = Find(Data),
            ContentFolder = Find(Content) is { } content ? ExistingFolder(content) : BuiltContent(),
            Credential = Find(Credential) ?? standard.Credential,
        };
    }

    private static IConfiguration Gather()
    {
        string file = Path.GetFullPath("appsettings.json");
        try
        {
            return new ConfigurationBuilder().AddJsonFile(file, optional: true).AddEnvironmentVariables("TOV_").Build();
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
