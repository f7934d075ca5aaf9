using System.Diagnostics;
using System.Net.Http.Headers;
using System.Net.Mime;
using System.Text;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Bench;

/// <summary>The local server, asked over the network as clients ask it.</summary>
internal static class ServerMeasurements
{
    private const string BarePage = "/bare";
    private const int Calls = 3000;

    public static readonly Measurement[] All =
    [
        new("the whole player, against an endpoint that only sends", 3, "times", () => WholePlayer().GetAwaiter().GetResult()),
    ];

    /// <summary>How many times as long as a bare endpoint with the same number of bytes it takes to ask for a full account, with a change before each call.</summary>
    private static async Task<double> WholePlayer()
    {
        string folder = Directory.CreateTempSubdirectory("bench").FullName;
        byte[] bytes = [];
        double times;
        var setup = new ServerSetup { DataFolder = folder, ContentFolder = BenchStage.ContentFolder, Seed = 1 };
        await using (LocalServer server = await LocalServer.Start(setup, web => web.Map(BarePage, page => page.Run(Send))).ConfigureAwait(false))
        {
            using var client = new HttpClient();
            client.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Basic", setup.Credential);
            int player = server.Game.Do(0, static call => call.Accounts.Make("Bench", call.Now).UserKey);
            server.Game.Do(player, FullAccount.Fill);
            string body = Wire.Write(new SendData { user_key = player });
            using HttpResponseMessage answer = await client.PostAsync(new Uri(server.BaseAddress + "user/game"), new StringContent(body)).ConfigureAwait(false);
            bytes = new byte[answer.Content.Headers.ContentLength!.Value];

            // In turns, so that both sides meet the same load on the machine and are equally warmed up.
            List<double> whole = [], bare = [];
            while (whole.Count < Calls)
            {
                whole.Add(await PostAfterChange(server.BaseAddress + "user/game").ConfigureAwait(false));
                bare.Add(await PostAfterChange(server.Address + BarePage).ConfigureAwait(false));
            }

            times = Measurements.Median(whole) / Measurements.Median(bare);

            Task<double> PostAfterChange(string address)
            {
                server.Game.Do(player, FullAccount.Change);
                return Post(client, address, body);
            }
        }

        Directory.Delete(folder, recursive: true);
        return times;

        async Task Send(HttpContext context)
        {
            context.Response.ContentType = MediaTypeNames.Application.Json;
            await context.Response.Body.WriteAsync(bytes).ConfigureAwait(false);
        }
    }

    private static async Task<double> Post(HttpClient client, string address, string body)
    {
        long start = Stopwatch.GetTimestamp();
        using HttpResponseMessage answer = await client.PostAsync(new Uri(address), new StringContent(body, Encoding.UTF8)).ConfigureAwait(false);
        await answer.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
