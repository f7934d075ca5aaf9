using System.Buffers;
using System.Diagnostics;
using Microsoft.Data.Sqlite;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The game server. It has a stage of its own, so that it reads the same tables in the same way as the client. Only one thread at a time can visit the stage,
/// so requests are answered one after the other. What a request changes is stored before the answer is sent.
/// </summary>
internal sealed class GameServer : IDisposable
{
    /// <summary>The most letters of a failed request that are logged.</summary>
    private const int LongestInLog = 2000;

    private static readonly TimeSpan BackupInterval = TimeSpan.FromSeconds(15);

    private readonly Stage stage;
    private readonly SaveFile? file;

    /// <summary>Copies the saved data now and then, so that a lost or damaged file costs only seconds of play.</summary>
    private readonly Timer? backupTimer;

    /// <summary>The value of <see cref="Database.Writes"/> when the data was last copied.</summary>
    private long writesAtBackup;

    /// <summary>The saved data, which is opened by the first request that finds the folder usable.</summary>
    private (Database Database, Memory Memory)? storage;

    private bool hasEnded;

    public GameServer(ServerSetup setup)
    {
        StoredRecord.RequireUniqueNames();
        Content = new ContentShelf(setup.ContentFolder);
        stage = Stage.Apart(new StageSetup { ContentFolder = setup.ContentFolder, DataFolder = setup.DataFolder, Seed = setup.Seed });
        stage.Clock.Calendar = setup.Calendar;
        Tell = setup.Tell;
        file = setup.DataFolder is { } folder ? new SaveFile(folder, setup.Tell) : null;
        backupTimer = file == null ? null : new Timer(_ => BackUp(), null, BackupInterval, BackupInterval);
    }

    public ContentShelf Content { get; }

    /// <inheritdoc cref="ServerSetup.Tell"/>
    public Action<Mishap>? Tell { get; }

    public PlayerTexts Texts { get; } = new();

    /// <summary>The address that clients are told. It is known once the server listens.</summary>
    public string ServerAddress { get; set; } = "";

    public string ContentAddress { get; set; } = "";

    /// <summary>The chat server that runs beside this one, if any.</summary>
    public ChatServer? Chat { get; set; }

    /// <summary>A value that changes with every write and with every minute of the clock. Reading it needs no transaction.</summary>
    public (long Writes, long Minute) Revision => stage.Visit(() => (storage?.Database.Writes ?? 0, stage.Clock.Now.Ticks / TimeSpan.TicksPerMinute));

    /// <summary>Answers a request. Whatever goes wrong, the answer is an envelope with a result code.</summary>
    /// <param name="text">The request's body.</param>
    /// <param name="answer">Takes the bytes of the answer.</param>
    public void Answer(string endpoint, string text, ArrayBufferWriter<byte> answer) => stage.Visit(() =>
    {
        long began = Stopwatch.GetTimestamp();
        int userKey = 0;
        int result;
        try
        {
            Handler handler = Handler.Of(endpoint) ?? throw new Refusal(Tov_NetErrorCode.SERVER_ERROR, "there is no such endpoint");
            object? body = handler.HasEnvelope ? OpenEnvelope(text, out userKey) : text;
            result = Transact(userKey, endpoint, handler.OnlyReads, call =>
            {
                // The answer is written before the changes are stored. If it can't be written, nothing has changed.
                var good = new ReciveData { result = Tov_NetErrorCode.SUCCESS, data = handler.Answer(body, call) };
                Wire.WriteAnswer(good, answer);
                return Tov_NetErrorCode.SUCCESS;
            });
        }
        catch (Exception fault)
        {
            result = CodeOf(fault);
            LogFailure($"{endpoint} of {userKey}", text, fault);
            answer.ResetWrittenCount();
            Wire.WriteAnswer(new ReciveData { result = result }, answer);
        }

        Log.Info($"{endpoint} of {userKey}: {result}, {Stopwatch.GetElapsedTime(began).TotalMilliseconds:0} ms");
    });

    /// <summary>Does something with a player's state that no request asks for.</summary>
    /// <param name="userKey">The player, or 0 for what concerns no single player.</param>
    public T Do<T>(int userKey, Func<Call, T> step) => stage.Visit(() => Transact(userKey, endpoint: "", onlyReads: false, step));

    /// <inheritdoc cref="Do{T}"/>
    public void Do(int userKey, Action<Call> step) => Do(userKey, call =>
    {
        step(call);
        return true;
    });

    /// <summary>Copies the saved data right after this request, for something that the player must never lose.</summary>
    public void BackUpSoon() => backupTimer?.Change(TimeSpan.Zero, BackupInterval);

    public void Dispose()
    {
        backupTimer?.Dispose();
        stage.Visit(() =>
        {
            file?.IsEnding = true;
            KeepSafe(always: true);
            CloseStorage();
            file?.Dispose();
            stage.Dispose();
            hasEnded = true;
        });
    }

    private static void LogFailure(string request, string text, Exception fault)
    {
        string sent = Wire.Mask(text);
        string line = $"{request} fails: {fault.Message}\n{sent[..Math.Min(sent.Length, LongestInLog)]}";
        if (fault is Refusal)
        {
            Log.Info(line);
        }
        else
        {
            Log.Exception(line, fault);
        }
    }

    /// <summary>The result code by which the client learns why its request has failed.</summary>
    private int CodeOf(Exception fault) => fault switch
    {
        Refusal refusal => refusal.Code,
        _ when Database.IsStorageFault(fault) || file is { IsGone: true } => Tov_NetErrorCode.NOT_STORED,
        _ => Tov_NetErrorCode.SERVER_ERROR,
    };

    /// <summary>Runs a step with the stored data. Its changes are stored when it returns, and dropped when it throws.</summary>
    private T Transact<T>(int userKey, string endpoint, bool onlyReads, Func<Call, T> step)
    {
        ObjectDisposedException.ThrowIf(hasEnded, this);
        Call? call = null;
        try
        {
            // A save that was moved away has to be back before the step. If storing failed after it, the client would ask again, and the player pay twice.
            PutBack();
            (Database database, Memory memory) = storage ??= OpenStorage();
            call = new Call(this, database, memory, userKey, endpoint);
            return database.Transact(() =>
            {
                T result = step(call);
                call.Store(onlyNew: onlyReads);
                return result;
            });
        }
        catch (Exception fault)
        {
            call?.Undo();

            // A save that was only busy, or found no room, can be used again at once.
            bool isSound = fault is SqliteException { SqliteErrorCode: Database.Busy or Database.Full };
            bool mustReopen = Database.IsDamage(fault) || (Database.IsStorageFault(fault) && !isSound);
            if (file != null && mustReopen)
            {
                // A file that was opened while it was read-only stays so until it is opened anew. Opening it also repairs a damaged one.
                CloseStorage();
            }

            throw;
        }
    }

    private void BackUp() => stage.Visit(() =>
    {
        // The timer may still come once after the end.
        if (!hasEnded)
        {
            KeepSafe(always: false);
        }
    });

    /// <summary>Looks whether the save is still there, and renews its copy.</summary>
    /// <param name="always">Whether the copy is renewed even if nothing has changed.</param>
    private void KeepSafe(bool always)
    {
        try
        {
            // This comes first, since a copy must not be written where the drive with the save was.
            PutBack();
            if (file is { IsPlayed: true })
            {
                // A fault may have closed the save. What was played must be in its place when the program ends.
                storage ??= OpenStorage();
            }

            if (file != null && storage is ({ } database, _) && (always || database.Writes != writesAtBackup || !file.HasCopy))
            {
                // The copy counts as writing too, so the number is read after it.
                file.RenewCopy(database);
                writesAtBackup = database.Writes;
            }
        }
        catch (Exception fault) when (Database.IsStorageFault(fault) || Database.IsDamage(fault))
        {
            Log.Warn($"The save isn't in its place and can't be put back: {fault.Message}");
        }
    }

    /// <summary>Opens the save anew if somebody has deleted, moved or changed it since the last look. That puts it back.</summary>
    private void PutBack()
    {
        if (storage != null && file is { IsUntouched: false })
        {
            CloseStorage();
            storage = OpenStorage();
        }
    }

    private void CloseStorage()
    {
        storage?.Database.Dispose();
        storage = null;
    }

    private (Database, Memory) OpenStorage()
    {
        // Without a folder for its data, the server keeps them in memory.
        Database database = file?.Open() ?? new Database(file: null);
        return (database, new Memory(database));
    }

    private static object? OpenEnvelope(string text, out int userKey)
    {
        if (!Wire.TryRead(text, out SendData? envelope))
        {
            throw Refusal.Unreadable("the envelope can't be read");
        }

        userKey = envelope.user_key;
        return envelope.data;
    }
}
