namespace Hollin.TovRPG;

/// <summary>What the publisher remembers. It is read from the save each time, since another save can take its place on the title.</summary>
/// <param name="save">Null where there is none, as on the gallery's pages. Then nothing outlives the program.</param>
internal sealed class PublisherMemory(IPublisherSave? save)
{
    /// <summary>What was read last or, without a save, what is remembered. At first it is what a new player has.</summary>
    private PublisherRecord own = new();

    /// <summary>What is remembered. While the save can't be read, it stays as it was, and can't be changed.</summary>
    public PublisherRecord Record => Read() ?? own;

    /// <summary>Returns whether the record can be read. Any thread may call it.</summary>
    public bool TryRead() => Read() != null;

    /// <summary>Changes the record. Returns false, and changes nothing, if it can't be stored.</summary>
    public bool Change(Func<PublisherRecord, PublisherRecord> change)
    {
        if (Read() is not { } known)
        {
            return false;
        }

        PublisherRecord changed = change(known);
        if (save != null)
        {
            return changed == known || save.Write(changed);
        }

        own = changed;
        return true;
    }

    /// <inheritdoc cref="IPublisherSave.MembersOf"/>
    public IReadOnlyList<SavedMember> MembersOf(Tov_SNS provider) => save?.MembersOf(provider) ?? [];

    private PublisherRecord? Read()
    {
        if (save == null)
        {
            return own;
        }

        PublisherRecord? read = save.Read();
        own = read ?? own;
        return read;
    }
}
