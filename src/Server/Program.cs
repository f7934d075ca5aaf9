using System.Runtime.InteropServices;
using Hollin.TovRPG.Server;
using Stagecraft;

// Words of the command line, then TOV_ variables of the environment, then appsettings.json.
IConfiguration words = new ConfigurationBuilder()
    .AddJsonFile(Path.GetFullPath("appsettings.json"), optional: true)
    .AddEnvironmentVariables("TOV_")
    .AddCommandLine(args)
    .Build();
var standard = new ServerSetup();
Log.ConsoleFrom = LogKind.Info;

using FolderLock? folderLock = words["data"] is { } data ? FolderLock.Take(data) : null;
if (words["data"] != null && folderLock == null)
{
    Console.Error.WriteLine($"The game or another server is running on {words["data"]} already.");
    return 1;
}

await using LocalServer server = await LocalServer.Start(standard with
{
    Port = words.GetValue("port", standard.Port),
    DataFolder = words["data"],
    ContentFolder = words["content"] ?? FindContent(),
    Credential = words["credential"] ?? standard.Credential,
});
Console.WriteLine($"ready {server.BaseAddress}");

if (words["data"] == null)
{
    Log.Info("Nothing outlives this run: name a folder with --data to keep the players.");
}

var end = new TaskCompletionSource();
using PosixSignalRegistration interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using PosixSignalRegistration terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
await end.Task;
return 0;

// What the content builder made last, when the server runs from a copy of the project.
static string? FindContent()
{
    for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
    {
        string content = Path.Combine(folder.FullName, "build", "content");
        if (Directory.Exists(content))
        {
            return content;
        }
    }

    return null;
}

void End(PosixSignalContext signal)
{
    signal.Cancel = true;
    end.TrySetResult();
}
