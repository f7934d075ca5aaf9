/*
 * Checks each post's Authorization header against the expected one before its body is read. A
 * match passes the path and the body's text to the game server, whose string is the answer; a
 * mismatch gets status 401. Both ways end in the same JSON write.
 */
using System.Net.Mime;
using System.Security.Cryptography;
using System.Text;

namespace Hollin.TovRPG.Server;

/// <summary>Takes the clients' posts and hands them to the game server.</summary>
internal sealed class GameEndpoint(GameServer game, string credential)
{
    private readonly byte[] key = Encoding.UTF8.GetBytes($"Basic {credential}");

    public async Task Answer(HttpContext context)
    {
        string answer;
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(context.Request.Headers.Authorization.ToString()), key))
        {
            context.Response.StatusCode = StatusCodes.Status401Unauthorized;
            answer = Wire.Write(new ReciveData { result = Tov_NetErrorCode.NOT_COLLECT_CONNECT });
        }
        else
        {
            using var reader = new StreamReader(context.Request.Body, Encoding.UTF8);
            string text = await reader.ReadToEndAsync(context.RequestAborted).ConfigureAwait(false);
            // Handlers are registered without a leading slash, so "/user/daily/dungeon" must
            // become "user/daily/dungeon" to be found.
            answer = await game.Answer(context.Request.Path.ToString().TrimStart('/'), text).ConfigureAwait(false);
        }

        context.Response.ContentType = MediaTypeNames.Application.Json;
        await context.Response.WriteAsync(answer, context.RequestAborted).ConfigureAwait(false);
    }
}
