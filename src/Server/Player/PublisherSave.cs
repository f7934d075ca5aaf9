using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>What the client's publisher remembers. It belongs to all accounts of the save.</summary>
[Stored("publisher")]
internal sealed class PublisherPart : IInitializable
{
    public PublisherRecord record = new();

    public void Initialize(Call call, int owner) => record = FormerPublisherFiles.Read(call.Server);
}

/// <summary>Gives the client's publisher its place in the save.</summary>
internal sealed class PublisherSave(GameServer game) : IPublisherSave
{
    public PublisherRecord? Read() => Try(static call => call.Shared<PublisherPart>().record);

    public bool Write(PublisherRecord record) => Try(call => call.Shared<PublisherPart>().record = record) != null;

    public IReadOnlyList<SavedMember>? MembersOf(Tov_SNS provider) => Try(call => call.Accounts.MembersOf(provider, call));

    /// <summary>Does something with the save. Returns null if that isn't possible at present, or if the server has ended.</summary>
    private T? Try<T>(Func<Call, T> step)
        where T : class
    {
        try
        {
            return game.Do(Call.Everybody, step);
        }
        catch (ObjectDisposedException)
        {
            return null;
        }
        catch (Exception fault) when (Database.IsStorageFault(fault) || Database.IsDamage(fault))
        {
            Log.Warn($"The publisher can't use the save: {fault.Message}");
            return null;
        }
    }
}
