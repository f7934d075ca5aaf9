/*
 * Runs the server's assembly as a process of its own to see how it ends, and calls ServerOptions
 * directly in the test's process to see how a command line is read. Reading takes two steps: Parse
 * gives a ParseResult that may hold errors, and Read turns one without errors into a ServerSetup
 * or throws an ArgumentException.
 */
using System.CommandLine;
using System.Diagnostics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>The server as a program of its own, and its options.</summary>
public sealed class ServerProgramTests
{
    [Fact]
    public async Task A_damaged_settings_file_ends_the_server_with_a_sentence()
    {
        // The process starts in this new folder, so the broken appsettings.json lies in its
        // working directory.
        DirectoryInfo folder = Directory.CreateTempSubdirectory();
        await File.WriteAllTextAsync(Path.Combine(folder.FullName, "appsettings.json"), "{ \"port\": ", TestContext.Current.CancellationToken);
        var command = new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location])
        {
            WorkingDirectory = folder.FullName,
            RedirectStandardError = true,
        };
        using Process server = Process.Start(command)!;
        // The answer is kept before Kill, because after it the process would have ended in either
        // case. The time limit keeps a server that starts after all from blocking the tests.
        bool hasEnded = server.WaitForExit(TimeSpan.FromMinutes(1));
        server.Kill();
        Assert.True(hasEnded, "The server runs.");
        string told = await server.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        folder.Delete(recursive: true);
        Assert.Equal(2, server.ExitCode);
        Assert.StartsWith("The settings in ", told);
        // Lines of a .NET stack trace begin like this, so the user gets the sentence alone.
        Assert.DoesNotContain("   at ", told);
    }

    [Theory]
    [InlineData("--dta=players", "'--dta=players'")]
    [InlineData("players", "'players'")]
    [InlineData("--data", "'--data'")]
    [InlineData("--port=70000", "There is no port 70000.")]
    [InlineData("--content=nowhere", "There is no folder nowhere.")]
    public void A_slip_on_the_command_line_starts_no_server(string slip, string told)
    {
        ParseResult line = ServerOptions.Parse(["--credential", "secret", slip]);
        // Either step may find the slip. Read is called only when the parser has no error, and
        // then it has to throw.
        string fault = line.Errors is [var first, ..] ? first.Message : Assert.Throws<ArgumentException>(() => ServerOptions.Read(line)).Message;
        Assert.Contains(told, fault, StringComparison.Ordinal);

        // By this the program knows that it has to tell an error of the line and end.
        Assert.Equal(line.Errors.Count > 0, line.Action != null);
    }

    [Fact]
    public void Options_take_their_value_after_a_space_or_an_equals_sign()
    {
        ServerSetup setup = ServerOptions.Read(ServerOptions.Parse(["--port", "8080", "--data=players"]));
        Assert.Equal((8080, "players"), (setup.Port, setup.DataFolder));
    }
}
