using System.Diagnostics;
using System.Net.Http.Headers;
using System.Text;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Tests.Server;

/// <summary>The server's own program, which a test can kill.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly HttpClient client = new()
    {
        DefaultRequestHeaders = { Authorization = new AuthenticationHeaderValue("Basic", new ServerSetup().Credential) },
    };

    private readonly Process process;
    private readonly string address;

    public ServerProcess(string folder)
    {
        string program = typeof(GameServer).Assembly.Location;
        var command = new ProcessStartInfo("dotnet", [program, "--data", folder]) { RedirectStandardOutput = true, RedirectStandardError = true };
        process = Process.Start(command)!;
        process.BeginErrorReadLine();

        // The program's first line names its address.
        string line = process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The server doesn't start.");
        address = line["ready ".Length..];
    }

    /// <summary>Sends a request, and gives the answer, or null if none came.</summary>
    public async Task<TAnswer?> Ask<TBody, TAnswer>(Tov_NetRequest<TBody, TAnswer> request, int player = 0)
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

    /// <summary>Kills the program without waiting for its end. Any thread may call it.</summary>
    public void Kill() => process.Kill();

    /// <summary>Kills the program, if it still runs, and waits until it is gone.</summary>
    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        client.Dispose();
    }
}
