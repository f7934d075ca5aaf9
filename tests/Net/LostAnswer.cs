using Hollin.TovRPG;

namespace Tests.Net;

/// <summary>Stands between the game and its server, and loses the first answer to one kind of request. The server has done what was asked.</summary>
internal sealed class LostAnswer : IDisposable
{
    private readonly HttpClient http = new();
    private readonly WebListener listener;
    private readonly string server;
    private bool isLost;

    /// <param name="page">The request's page.</param>
    public LostAnswer(string page)
    {
        server = Tov_Network.Instance.serverURL;
        listener = new WebListener(async context =>
        {
            string path = context.Request.Url!.AbsolutePath.TrimStart('/');
            using var request = new HttpRequestMessage(HttpMethod.Post, server + path) { Content = new StreamContent(context.Request.InputStream) };
            request.Headers.TryAddWithoutValidation("Authorization", context.Request.Headers["Authorization"]);
            using HttpResponseMessage answer = await http.SendAsync(request);
            byte[] text = await answer.Content.ReadAsByteArrayAsync();

            // An answer that can't be read counts as none, and the test needn't wait until the game gives up.
            bool losesThis = path == page && !isLost;
            isLost |= losesThis;
            context.Response.Close(losesThis ? "?"u8.ToArray() : text, willBlock: false);
        });
        Tov_Network.Instance.serverURL = listener.Address;
    }

    public void Dispose()
    {
        listener.Dispose();
        http.Dispose();
    }
}
