using System.Diagnostics;
using System.Globalization;
using System.Net.Http.Headers;
using System.Text;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>Ends the server's process in the middle of its work. TOV_KILLS says how often; a hundred times takes about two minutes.</summary>
public sealed class KilledServerTests : IDisposable
{
    private const int KillsInOrdinaryRuns = 3;

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly HttpClient client = new()
    {
        DefaultRequestHeaders = { Authorization = new AuthenticationHeaderValue("Basic", new ServerSetup().Credential) },
    };

    private static int Kills =>
        Environment.GetEnvironmentVariable("TOV_KILLS") is { } wanted ? int.Parse(wanted, CultureInfo.InvariantCulture) : KillsInOrdinaryRuns;

    public void Dispose()
    {
        client.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task What_was_answered_is_never_lost()
    {
        // The tutorial word serves as a counter, since a client may set it to any number.
        var random = new Random(1);
        int player = 0;
        int answered = 0;
        for (int kill = 0; kill < Kills; kill++)
        {
            (Process process, string address) = Start();
            using (process)
            {
                if (player == 0)
                {
                    player = (await Ask(address, new Tov_UserConnect { data = { zp_key = "7", nickname = "Cinder" } }, player))!.user_key;
                }

                Tov_UserGame.ResultInfo state = (await Ask(address, new Tov_UserGame(), player))!;

                // The last request got no answer, because the server died. It may have been stored or not.
                int stored = state.User!.tutorial;
                Assert.True(kill == 0 || stored == answered || stored == answered + 1, $"{answered} was answered, {stored} is stored");
                answered = stored;

                // After some answers the process is killed from another thread, up to four milliseconds later. So it dies at any point of its work.
                int killedAfter = answered + random.Next(1, 60);
                while (await Ask(address, new Tov_NetTutorialSetting { data = { tutorial = answered + 1 } }, player) != null)
                {
                    answered++;
                    if (answered == killedAfter)
                    {
                        Task pause = Task.Delay(random.Next(5), TestContext.Current.CancellationToken);
                        _ = pause.ContinueWith(_ => process.Kill(), TaskScheduler.Default);
                    }
                }

                // A server that has stopped answering by itself fails the test, but mustn't go on running.
                process.Kill();
                await process.WaitForExitAsync(TestContext.Current.CancellationToken);
                Assert.True(answered >= killedAfter, $"after {answered} nothing was answered any more");
            }
        }
    }

    /// <summary>Starts the server's program, whose first line names its address.</summary>
    private (Process Process, string Address) Start()
    {
        string program = typeof(GameServer).Assembly.Location;
        var command = new ProcessStartInfo("dotnet", [program, "--data", folder]) { RedirectStandardOutput = true, RedirectStandardError = true };
        Process process = Process.Start(command)!;
        process.BeginErrorReadLine();
        string line = process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The server doesn't start.");
        return (process, line["ready ".Length..]);
    }

    /// <summary>Sends a request, and gives the answer, or null if none came.</summary>
    private async Task<TAnswer?> Ask<TBody, TAnswer>(string address, Tov_NetRequest<TBody, TAnswer> request, int player)
        where TBody : class, new()
        where TAnswer : class, new()
    {
        try
        {
            string body = Wire.Write(new SendData { user_key = player, data = request.data });
            using HttpResponseMessage message = await client.PostAsync(new Uri(address + request.page), new StringContent(body, Encoding.UTF8));
            string text = await message.Content.ReadAsStringAsync();
            return Wire.TryRead(text, out ReciveData? envelope) && Wire.TryRead(envelope.data, out TAnswer? answer) ? answer : null;
        }
        catch (HttpRequestException)
        {
            return null;
        }
    }
}
