using System.Diagnostics;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

public sealed class ServerProgramTests
{
    [Fact]
    public async Task A_damaged_settings_file_ends_the_server_with_a_sentence()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory();
        await File.WriteAllTextAsync(Path.Combine(folder.FullName, "appsettings.json"), "{ \"port\": ", TestContext.Current.CancellationToken);
        var command = new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location])
        {
            WorkingDirectory = folder.FullName,
            RedirectStandardError = true,
        };
        using Process server = Process.Start(command)!;
        string told = await server.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        await server.WaitForExitAsync(TestContext.Current.CancellationToken);
        folder.Delete(recursive: true);
        Assert.Equal(2, server.ExitCode);
        Assert.StartsWith("The settings in ", told);
        Assert.DoesNotContain("   at ", told);
    }
}
