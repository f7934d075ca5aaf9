namespace Hollin.TovRPG.Server;

/// <summary>
/// Keeps the records between requests, since nothing else writes to the database. After a refused request, the records that it has used are read
/// anew.
/// </summary>
internal sealed class Memory(Database database)
{
    private readonly Dictionary<(int Owner, Type Type), StoredRecord> records = [];

    public StoredRecord Of(int owner, Type type)
    {
        if (!records.TryGetValue((owner, type), out StoredRecord? record))
        {
            records[(owner, type)] = record = StoredRecord.Read(database, owner, type);
        }

        return record;
    }

    public void Forget(StoredRecord record) => records.Remove((record.Owner, record.Content.GetType()));

    public void ForgetAll(int owner)
    {
        foreach ((int Owner, Type Type) key in records.Keys.Where(key => key.Owner == owner).ToArray())
        {
            records.Remove(key);
        }
    }
}
