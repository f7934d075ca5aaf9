using System.Net.Mime;

namespace Hollin.TovRPG.Server;

/// <summary>Gives the clients their content.</summary>
internal sealed class ContentRoute(ContentShelf shelf)
{
    public async Task Answer(HttpContext context)
    {
        if (shelf.Find(context.Request.Path.ToString().TrimStart('/')) is not { } bytes)
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        context.Response.ContentType = MediaTypeNames.Application.Octet;
        context.Response.ContentLength = bytes.Length;
        await context.Response.Body.WriteAsync(bytes, context.RequestAborted).ConfigureAwait(false);
    }
}
