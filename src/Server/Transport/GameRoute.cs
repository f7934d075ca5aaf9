using System.Buffers;
using System.Collections.Concurrent;
using System.Net.Mime;
using System.Security.Cryptography;
using System.Text;

namespace Hollin.TovRPG.Server;

/// <summary>Takes the clients' requests and hands them to the game server.</summary>
internal sealed class GameRoute(GameServer game, string credential)
{
    /// <summary>What the header Authorization of each request must say.</summary>
    private readonly byte[] authorization = Encoding.UTF8.GetBytes($"Basic {credential}");

    /// <summary>The free buffers. They are used again, since an answer with all of a player's data is long.</summary>
    private readonly ConcurrentBag<ArrayBufferWriter<byte>> answers = [];

    public async Task Answer(HttpContext context)
    {
        if (!answers.TryTake(out ArrayBufferWriter<byte>? answer))
        {
            answer = new ArrayBufferWriter<byte>();
        }

        byte[] sent = Encoding.UTF8.GetBytes(context.Request.Headers.Authorization.ToString());
        if (!CryptographicOperations.FixedTimeEquals(sent, authorization))
        {
            context.Response.StatusCode = StatusCodes.Status401Unauthorized;
            Wire.WriteAnswer(new ReciveData { result = Tov_NetErrorCode.NOT_COLLECT_CONNECT }, answer);
        }
        else
        {
            using var reader = new StreamReader(context.Request.Body, Encoding.UTF8);
            string text = await reader.ReadToEndAsync(context.RequestAborted).ConfigureAwait(false);
            game.Answer(context.Request.Path.ToString().TrimStart('/'), text, answer);
        }

        context.Response.ContentType = MediaTypeNames.Application.Json;
        context.Response.ContentLength = answer.WrittenCount;
        await context.Response.Body.WriteAsync(answer.WrittenMemory, context.RequestAborted).ConfigureAwait(false);
        answer.ResetWrittenCount();
        answers.Add(answer);
    }
}
