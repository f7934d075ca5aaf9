namespace Hollin.TovRPG;

/// <summary>What the publisher remembers. It is read from the save each time, since another save can take its place on the title.</summary>
/// <param name="save">Null where there is none, as on the gallery's pages. Then nothing outlives the program.</param>
internal sealed class PublisherMemory(IPublisherSave? save)
{
    /// <summary>What was read last or, without a save, what is remembered. At first it is what a new player has.</summary>
    private PublisherRecord own = new();

    /// <summary>
    /// Rises with each <see cref="Change"/>, so that whoever shows something needn't read the save in every frame. Another save only comes on the title, which
    /// shows nothing of it.
    /// </summary>
    public int Changes { get; private set; }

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
        if (save != null && changed != known && !save.Write(changed))
        {
            return false;
        }

        own = changed;
        Changes++;
        return true;
    }

    /// <inheritdoc cref="IPublisherSave.MembersOf"/>
    public IReadOnlyList<SavedMember>? MembersOf(Tov_SNS provider) => save == null ? [] : save.MembersOf(provider);

    /// <summary>
    /// Whether two members get to the same account. A member is a sign-in with one provider. Whoever has linked an account to another provider can sign in as
    /// either of them.
    /// </summary>
    public bool ShareAccount(int one, int other) => one == other || (NameOf(one) is { } name && name == NameOf(other));

    /// <summary>The name of a member's account. No two accounts have the same.</summary>
    private string? NameOf(int member) => Enum.GetValues<Tov_SNS>()
        .SelectMany(provider => MembersOf(provider) ?? [])
        .FirstOrDefault(known => known.Number == member)?.Nickname;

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
