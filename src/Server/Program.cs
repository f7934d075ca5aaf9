using System.CommandLine;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Hollin.TovRPG.Server;
using Stagecraft;

const int CanNotRun = 2;
ParseResult line = ServerOptions.Parse(args);
if (line.Action != null)
{
    return line.Invoke() == 0 ? 0 : CanNotRun;
}

ServerSetup setup;
try
{
    setup = ServerOptions.Read(line);
}
catch (ArgumentException fault)
{
    return Fail(fault.Message);
}

string? folder = setup.DataFolder;
string inUse = $"The game or another server is running on {folder} already.";
using FolderLock? folderLock = folder == null ? null : FolderLock.Take(folder);
if (folder != null)
{
    if (folderLock == null)
    {
        return Fail(inUse);
    }

    // If the folder can't be made, the lock is taken all the same, but locks nothing. So the fault is noticed only here.
    if (!Directory.Exists(folder))
    {
        return Fail($"The folder {folder} can't be made.");
    }

    if (SaveFile.FindNewerVersion(folder) is { } version)
    {
        return Fail($"The save in {folder} has version {version}, and this program only knows saves up to version {SaveVersion.Current}.");
    }

    // Somebody may have deleted the lock while the other server runs.
    if (SaveFile.IsInUse(folder))
    {
        return Fail(inUse);
    }

    setup = setup with { Calendar = new GameCalendar(folder, setup.Calendar).Read };
}

// A signal can come twice. The second one must not end the program while the server still closes.
var end = new TaskCompletionSource();
using PosixSignalRegistration interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using PosixSignalRegistration terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);

Log.ConsoleFrom = LogKind.Info;
LocalServer server;
try
{
    server = await LocalServer.Start(setup);
}
catch (Exception fault) when (fault is IOException or SocketException)
{
    return Fail($"Port {setup.Port} can't be used: {fault.GetBaseException().Message}");
}

await using (server)
{
    Console.WriteLine($"ready {server.BaseAddress}");
    if (folder == null)
    {
        Log.Info("Nothing outlives this run: name a folder with --data to keep the players.");
    }

    await end.Task;
}

return 0;

void End(PosixSignalContext signal)
{
    signal.Cancel = true;
    end.TrySetResult();
}

static int Fail(string why)
{
    Console.Error.WriteLine(why);
    return CanNotRun;
}
