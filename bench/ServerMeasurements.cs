using System.Diagnostics;
using System.Net.Http.Headers;
using System.Net.Mime;
using System.Text;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Bench;

/// <summary>Measures the local server, which is asked over the network as by a client.</summary>
internal static class ServerMeasurements
{
    private const string BarePage = "/bare";
    private const int Calls = 3000;

    public static readonly Measurement[] All =
    [
        new("the whole player, against an endpoint that only sends", Bound: 3, "times", () => WholePlayer().GetAwaiter().GetResult()),
    ];

    /// <summary>
    /// The time for a request of a full account that has changed, as a multiple of the time for a bare endpoint that sends the same number of bytes.
    /// </summary>
    private static async Task<double> WholePlayer()
    {
        string folder = Directory.CreateTempSubdirectory("bench").FullName;

        // What the bare endpoint sends. Its length is known only when the other one has answered.
        byte[] bytes = [];
        double times;
        var setup = new ServerSetup { DataFolder = folder, ContentFolder = BenchStage.ContentFolder, Seed = 1 };
        await using (LocalServer server = await LocalServer.Start(setup, web => web.Map(BarePage, page => page.Run(Send))).ConfigureAwait(false))
        {
            using var client = new HttpClient();
            client.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Basic", setup.Credential);
            int player = server.Game.Do(userKey: 0, static call => call.Accounts.Make("Bench", call.Now).UserKey);
            server.Game.Do(player, FullAccount.Fill);
            string body = Wire.Write(new SendData { user_key = player });
            string wholePage = server.BaseAddress + "user/game";
            using HttpResponseMessage answer = await client.PostAsync(new Uri(wholePage), new StringContent(body)).ConfigureAwait(false);
            bytes = new byte[answer.Content.Headers.ContentLength!.Value];

            // The two take turns, so that both meet the same load on the machine and are equally warmed up.
            List<double> whole = [], bare = [];
            while (whole.Count < Calls)
            {
                whole.Add(await PostAfterChange(wholePage).ConfigureAwait(false));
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
