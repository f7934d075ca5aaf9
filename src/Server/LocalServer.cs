using System.Net;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;

namespace Hollin.TovRPG.Server;

/// <summary>The game server and the content server behind one address on this machine, and the chat server beside them.</summary>
public sealed class LocalServer : IAsyncDisposable
{
    /// <summary>The path below which the game's endpoints lie.</summary>
    private const string GamePath = "/Vorbin/v1/";

    private const string ContentPath = "/content";

    /// <summary>The most bytes that a request may have. The longest ones of the game have a few thousand.</summary>
    private const int LongestRequest = 1 << 20;

    private readonly WebApplication web;

    private LocalServer(WebApplication web, GameServer game, string address)
    {
        this.web = web;
        Game = game;
        Address = address;
    }

    /// <summary>The server's address, such as http://127.0.0.1:1234, without a slash at its end.</summary>
    public string Address { get; }

    /// <summary>The address with which a client's requests begin.</summary>
    public string BaseAddress => Address + GamePath;

    /// <summary>The place in the save for a client's publisher that runs in this program.</summary>
    public IPublisherSave PublisherSave => new PublisherSave(Game);

    internal GameServer Game { get; }

    public static Task<LocalServer> Start(ServerSetup setup) => Start(setup, static _ => { });

    /// <param name="extend">Adds further addresses beside those of the game.</param>
    internal static async Task<LocalServer> Start(ServerSetup setup, Action<IApplicationBuilder> extend)
    {
        var game = new GameServer(setup);
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LongestRequest;
            kestrel.Listen(IPAddress.Loopback, setup.Port);
        });
        builder.Services.AddSingleton<IHostLifetime, WithoutSignals>();
        WebApplication web = builder.Build();
        try
        {
            web.Map(GamePath.TrimEnd('/'), endpoints => endpoints.Run(new GameRoute(game, setup.Credential).Answer));
            web.Map(ContentPath, files => files.Run(new ContentRoute(game.Content).Answer));
            extend(web);
            await web.StartAsync().ConfigureAwait(false);
            string address = web.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.Single();
            var server = new LocalServer(web, game, address);
            game.ServerAddress = server.BaseAddress;
            game.ContentAddress = address + ContentPath;
            game.Chat = new ChatServer(game);

            // The game's title first asks for the version of the content. Finding it means reading all packages, so that begins at once.
            _ = Task.Run(() => game.Content.Version);
            return server;
        }
        catch
        {
            await web.DisposeAsync().ConfigureAwait(false);
            game.Dispose();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        // The game comes last, since the other two still ask it until they have ended.
        await web.DisposeAsync().ConfigureAwait(false);
        await Game.Chat!.DisposeAsync().ConfigureAwait(false);
        Game.Dispose();
    }

    /// <summary>Does nothing about the signals that end a program, since the program around the server handles them.</summary>
    private sealed class WithoutSignals : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
