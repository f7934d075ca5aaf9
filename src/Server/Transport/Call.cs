using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>One request: who asks, and all that the server keeps. Handlers work with it.</summary>
internal sealed class Call(GameServer server, Database database, Memory memory, int userKey, string endpoint)
{
    /// <summary>The owner of what belongs to all players together.</summary>
    public const int Everybody = 0;

    /// <summary>The records that this request has used. They are stored with its answer, or forgotten if it fails.</summary>
    private readonly List<StoredRecord> touched = [];
    private Account? account;
    private bool mustStore;

    public GameServer Server => server;

    /// <summary>The player who asks, as the request's envelope names them.</summary>
    public int UserKey => userKey;

    /// <summary>The path of the endpoint. A handler that answers several endpoints can tell by it which one was asked.</summary>
    public string Endpoint => endpoint;

    public AccountBook Accounts { get; } = new(database);

    /// <summary>The account that asks. Without one the request is refused.</summary>
    public Account Account => account ??= Accounts.Of(userKey) ?? throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER);

    /// <summary>
    /// Refuses the request if it comes from an older login. <see cref="Battle.Begin"/> calls it for every battle, since the client doesn't wait for the check
    /// that it sends before.
    /// </summary>
    public void RequireNewestLogin()
    {
        if (Account.IsOutdated)
        {
            throw new Refusal(Tov_NetErrorCode.SECTION_TIME_OVER, "the account has a newer login");
        }
    }

    /// <summary>
    /// The time when the request came, for what takes minutes or hours. The machine's clock may have been set back, so days and seasons use <see cref="Today"/>.
    /// </summary>
    public DateTime Now { get; } = Stage.Current.Clock.Now;

    /// <summary>The date, which never goes back: <see cref="LatestDay"/> notes each new one.</summary>
    public DateTime Today => Shared<LatestDay>().Reach(Now);

    public Random Random => Stage.Current.Random;

    /// <summary>The game's tables, which the client reads too.</summary>
    public Tov_Data Data => Tov_Data.Instance;

    /// <summary>
    /// A table that isn't in <see cref="Data"/>, mostly because only the server reads it. If it is missing the request fails: better no account than one
    /// without its heroes.
    /// </summary>
    /// <param name="package">The package that has the table.</param>
    /// <param name="name">The table's name, if it isn't that of the class.</param>
    public T Table<T>(string package = "server", string? name = null)
        where T : class => Tov_AssetLoader.Instance.GetScriptableFromFile<T>(package, name ?? typeof(T).Name)
            ?? throw new InvalidDataException($"Table {name ?? typeof(T).Name} is missing.");

    /// <summary>A text in the language of the player who asks.</summary>
    public string Text(string key) => server.Texts.Of(key, Get<PlayerProgress>().language);

    /// <summary>A text with a value in place of its mark.</summary>
    public string Text(string key, string value) => Text(key).Replace("#", value, StringComparison.Ordinal);

    /// <summary>A record of the player who asks. Changes to it are stored with the answer.</summary>
    public T Get<T>()
        where T : class, new() => Of<T>(userKey);

    /// <summary>A record of another player. Changes to it are stored with the answer.</summary>
    public T Of<T>(int player)
        where T : class, new() => (T)Of(typeof(T), player);

    /// <summary>The same for a class that is only known at run time.</summary>
    public object Of(Type type, int player)
    {
        StoredRecord record = memory.Of(player, type);
        if (!touched.Contains(record))
        {
            touched.Add(record);
            if (record.IsNew)
            {
                Initialize(record);
            }
        }

        return record.Content;
    }

    /// <summary>A record that belongs to all players together.</summary>
    public T Shared<T>()
        where T : class, new() => Of<T>(Everybody);

    /// <summary>Deletes the account that asks, with everything that it owns.</summary>
    public void DeleteAccount()
    {
        Accounts.Delete(userKey);
        memory.ForgetAll(userKey);
        touched.RemoveAll(record => record.Owner == userKey);
    }

    /// <summary>
    /// Stores everything, even if the request only reads. Call it for what may happen during any request but must not happen twice, such as the
    /// payment at the end of a season.
    /// </summary>
    public void MustStore() => mustStore = true;

    /// <summary>Writes those of the used records that have changed. The server does so after every good answer.</summary>
    /// <param name="onlyNew">Whether only records are written that have just begun, as after a request that only reads.</param>
    public void Store(bool onlyNew)
    {
        foreach (StoredRecord record in touched)
        {
            if (record.IsNew || !onlyNew || mustStore)
            {
                record.Write(database);
            }
        }
    }

    /// <summary>Drops all changes. The records are read anew when they are next needed.</summary>
    public void Undo() => touched.ForEach(memory.Forget);

    private void Initialize(StoredRecord record)
    {
        if (record.Owner != Everybody && Accounts.Of(record.Owner) == null)
        {
            throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER, $"there is no player {record.Owner}");
        }

        (record.Content as IInitializable)?.Initialize(this, record.Owner);
    }
}
