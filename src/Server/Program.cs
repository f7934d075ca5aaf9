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

await using LocalServer server = await LocalServer.Start(standard with
{
    Port = words.GetValue("port", standard.Port),
    DataFolder = words["data"],
    ContentFolder = words["content"],
    Credential = words["credential"] ?? standard.Credential,
});
Console.WriteLine($"ready {server.BaseAddress}");

var end = new TaskCompletionSource();
using PosixSignalRegistration interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using PosixSignalRegistration terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
await end.Task;

void End(PosixSignalContext signal)
{
    signal.Cancel = true;
    end.TrySetResult();
}
