namespace Hollin.TovRPG.Server;

/// <summary>Records stay at hand between requests, since nobody else writes to the database. What a refused request has touched is read anew.</summary>
internal sealed class Memory(Database database)
{
    private readonly Dictionary<(int Owner, Type Type), Part> parts = [];

    public Part Of(int owner, Type type)
    {
        if (!parts.TryGetValue((owner, type), out Part? part))
        {
            parts[(owner, type)] = part = Part.Read(database, owner, type);
        }

        return part;
    }

    public void Forget(Part part) => parts.Remove((part.Owner, part.Content.GetType()));

    public void ForgetAll(int owner)
    {
        foreach ((int Owner, Type Type) key in parts.Keys.Where(key => key.Owner == owner))
        {
            parts.Remove(key);
        }
    }
}
