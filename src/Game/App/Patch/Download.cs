using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Reads files from a web server into memory.</summary>
internal sealed class Download : IDisposable
{
    private const int PieceSize = 1 << 16;

    private const float SecondsOfSilence = 8;

    /// <summary>The longest time without a byte. A file that keeps coming may take as long as it needs.</summary>
    private readonly TimeSpan patience = Stage.Current.Setup.TimeOut(SecondsOfSilence);

    private readonly HttpClient http = Web.NewClient();
    private volatile float progress;

    /// <summary>
    /// The part of the present file that has come, from 0 to 1. The caller sets it back to 0 before each file, since <see cref="Fetch"/> runs on another thread
    /// and may begin a moment later.
    /// </summary>
    public float Progress
    {
        get => progress;
        set => progress = value;
    }

    /// <summary>Fails when the server has no such file, and when the connection breaks or falls silent.</summary>
    public async Task<byte[]> Fetch(string address)
    {
        using var silence = new CancellationTokenSource(patience);
        using HttpResponseMessage answer = await http.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, silence.Token).ConfigureAwait(false);
        answer.EnsureSuccessStatusCode();
        long size = answer.Content.Headers.ContentLength ?? 0;
        using Stream source = await answer.Content.ReadAsStreamAsync(silence.Token).ConfigureAwait(false);
        using var bytes = new MemoryStream();
        byte[] piece = new byte[PieceSize];
        while (await source.ReadAsync(piece, silence.Token).ConfigureAwait(false) is > 0 and int count)
        {
            bytes.Write(piece, 0, count);
            progress = size > 0 ? (float)bytes.Length / size : 0;
            silence.CancelAfter(patience);
        }

        return bytes.ToArray();
    }

    public void Dispose() => http.Dispose();
}
