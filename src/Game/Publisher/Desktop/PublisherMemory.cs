namespace Hollin.TovRPG;

/// <summary>What the publisher remembers, which is read from the save once, and written there with every change.</summary>
/// <param name="save">Null where there is none, as on the gallery's pages. Then nothing outlives the program.</param>
internal sealed class PublisherMemory(IPublisherSave? save)
{
    private readonly Lock gate = new();

    /// <summary>The record as it was last read or written, or null before that.</summary>
    private PublisherRecord? known = save == null ? new PublisherRecord() : null;

    /// <summary>What is remembered. While the save can't be read, it is what a new player has, and can't be changed.</summary>
    public PublisherRecord Record => TryRead() ? known! : new PublisherRecord();

    /// <summary>Reads the save, unless that has been done, and returns whether the record is known now. Any thread may call it.</summary>
    public bool TryRead()
    {
        lock (gate)
        {
            return (known ??= save!.Read()) != null;
        }
    }

    /// <summary>Changes the record. Returns false, and changes nothing, if it can't be stored.</summary>
    public bool Change(Func<PublisherRecord, PublisherRecord> change)
    {
        if (!TryRead())
        {
            return false;
        }

        PublisherRecord changed = change(known!);
        if (changed != known && save?.Write(changed) == false)
        {
            return false;
        }

        known = changed;
        return true;
    }

    /// <inheritdoc cref="IPublisherSave.MembersOf"/>
    public IReadOnlyList<SavedMember> MembersOf(Tov_SNS provider) => save?.MembersOf(provider) ?? [];
}
