using System.Diagnostics;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The game's counterpart: answers requests one after the other, on a thread and a stage of its own, so that it reads the same tables in the
/// same way as the client. What a request changes is stored before its answer leaves.
/// </summary>
internal sealed class GameServer : IDisposable
{
    private readonly StageThread thread;
    private readonly Database database;

    public GameServer(ServerSetup setup)
    {
        Content = new ContentShelf(setup.ContentFolder);
        thread = new StageThread(setup);
        try
        {
            database = thread.Run(() => new Database(setup.DataFolder)).GetAwaiter().GetResult();
        }
        catch
        {
            thread.Dispose();
            throw;
        }
    }

    public ContentShelf Content { get; }

    /// <summary>What clients are told; known once the server listens.</summary>
    public string ServerAddress { get; set; } = "";

    public string ContentAddress { get; set; } = "";

    /// <summary>Answers a request. Whatever goes wrong, there is an envelope with a result code.</summary>
    public Task<string> Answer(string page, string text) => thread.Run(() =>
    {
        long began = Stopwatch.GetTimestamp();
        int userKey = 0;
        ReciveData answer;
        try
        {
            Handler handler = Handler.Of(page) ?? throw new Refusal(Tov_NetErrorCode.SERVER_ERROR, "there is no such page");
            object? body = handler.HasEnvelope ? Open(text, out userKey) : text;
            answer = database.Transact(() =>
            {
                var call = new Call(this, database, userKey, page);
                object data = handler.Answer(body, call);
                call.Store();
                return new ReciveData { result = Tov_NetErrorCode.SUCCESS, data = data };
            });
        }
        catch (Refusal refusal)
        {
            Log.Info($"{page} of {userKey} is refused: {refusal.Message}\n{Wire.Mask(text)}");
            answer = new ReciveData { result = refusal.Code };
        }
        catch (Exception fault)
        {
            Log.Exception($"{page} of {userKey} went wrong: {fault.Message}\n{Wire.Mask(text)}", fault);
            answer = new ReciveData { result = Tov_NetErrorCode.SERVER_ERROR };
        }

        Log.Info($"{page} of {userKey}: {answer.result}, {Stopwatch.GetElapsedTime(began).TotalMilliseconds:0} ms");
        return Wire.Write(answer);
    });

    public void Dispose()
    {
        thread.Run(() =>
        {
            database.Dispose();
            return true;
        }).Wait();
        thread.Dispose();
    }

    private static object? Open(string text, out int userKey)
    {
        if (!Wire.TryRead(text, out SendData? envelope))
        {
            throw Refusal.Unreadable("the envelope can't be read");
        }

        userKey = envelope.user_key;
        return envelope.data;
    }
}
