using System.Net.Mime;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Core.Features;

namespace Hollin.TovRPG.Server;

/// <summary>Sends the clients their content. It needs no key, so anybody may ask, and answers must take hardly any time from the game.</summary>
internal sealed class ContentRoute(ContentShelf shelf)
{
    /// <summary>The number of clients that are served at the same time. Others wait a little, and are then told to come back.</summary>
    private const int MostAtOnce = 32;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    /// <summary>
    /// A client that reads more slowly than this for the whole grace period is cut off, to make room for others. What the system's buffers hold counts as
    /// read.
    /// </summary>
    private static readonly MinDataRate SlowestReader = new(bytesPerSecond: 500_000, gracePeriod: TimeSpan.FromSeconds(10));

    private readonly SemaphoreSlim places = new(MostAtOnce);

    public async Task Answer(HttpContext context)
    {
        if (shelf.Find((context.Request.Path.Value ?? "").TrimStart('/')) is not { } file)
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        if (!await places.WaitAsync(Patience, context.RequestAborted).ConfigureAwait(false))
        {
            context.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
            return;
        }

        try
        {
            context.Features.Get<IHttpMinResponseDataRateFeature>()?.MinDataRate = SlowestReader;
            context.Response.ContentType = MediaTypeNames.Application.Octet;
            context.Response.ContentLength = file.Length;
            await file.CopyTo(context.Response.Body, context.RequestAborted).ConfigureAwait(false);
        }
        finally
        {
            places.Release();
        }
    }
}
