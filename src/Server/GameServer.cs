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

    public PlayerTexts Texts { get; } = new();

    /// <summary>What clients are told; known once the server listens.</summary>
    public string ServerAddress { get; set; } = "";

    public string ContentAddress { get; set; } = "";

    /// <summary>Answers a request. Whatever goes wrong, there is an envelope with a result code.</summary>
    public Task<string> Answer(string page, string text) => thread.Run(() =>
    {
        long began = Stopwatch.GetTimestamp();
        int userKey = 0;
        int result = Tov_NetErrorCode.SUCCESS;
        string answer;
        try
        {
            Handler handler = Handler.Of(page) ?? throw new Refusal(Tov_NetErrorCode.SERVER_ERROR, "there is no such page");
            object? body = handler.HasEnvelope ? Open(text, out userKey) : text;
            answer = Transact(userKey, page, call => Wire.Write(new ReciveData { result = result, data = handler.Answer(body, call) }));
        }
        catch (Exception fault)
        {
            result = fault is Refusal refusal ? refusal.Code : Tov_NetErrorCode.SERVER_ERROR;
            string line = $"{page} of {userKey} fails: {fault.Message}\n{Wire.Mask(text)}";
            if (fault is Refusal)
            {
                Log.Info(line);
            }
            else
            {
                Log.Exception(line, fault);
            }

            answer = Wire.Write(new ReciveData { result = result });
        }

        Log.Info($"{page} of {userKey}: {result}, {Stopwatch.GetElapsedTime(began).TotalMilliseconds:0} ms");
        return answer;
    });

    /// <summary>Does something with a player's state that no request asks for.</summary>
    public Task<T> Do<T>(int userKey, Func<Call, T> step) => thread.Run(() => Transact(userKey, "", step));

    public void Dispose()
    {
        thread.Run(() =>
        {
            database.Dispose();
            return true;
        }).Wait();
        thread.Dispose();
    }

    private T Transact<T>(int userKey, string page, Func<Call, T> step) => database.Transact(() =>
    {
        var call = new Call(this, database, userKey, page);
        T result = step(call);
        call.Store();
        return result;
    });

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
