namespace Hollin.TovRPG.Server;

/// <summary>The four boxes of the mail, as clients number them.</summary>
internal enum MailKind
{
    /// <summary>These stay when their gifts are taken.</summary>
    Notice,
    Goods,
    Friend,
    Other,
}

internal sealed record Gift(Tov_Property Item, int Count);

internal sealed class Letter
{
    public int key;
    public MailKind kind;

    /// <summary>A text that every player reads in his own language.</summary>
    public string title = "";

    /// <summary>Only notices have a message. It is the key of a text, like the title.</summary>
    public string message = "";

    public List<Gift> gifts = [];
    public DateTime sent;
    public DateTime end;
    public bool isTaken;

    /// <summary>It may hold what the player has paid for, so it never expires.</summary>
    public bool IsBought() => title is "letter_purchase" or "letter_pass" or "letter_encore" or "letter_box";
}

/// <summary>The player's letters. Rewards whose answer has no place for goods arrive here.</summary>
[Stored("mail")]
internal sealed class Mailbox
{
    private static readonly TimeSpan Life = TimeSpan.FromDays(14);

    /// <summary>For so long a letter that has run out is kept, in case the clock was wrong.</summary>
    private static readonly TimeSpan Keeping = TimeSpan.FromDays(28);

    public int lastKey;

    public List<Letter> letters = [];

    /// <summary>When the player first asked for the notices. From then on the mailbox shows the letter of welcome.</summary>
    public DateTime? welcomed;

    public void Send(string title, Tov_Property item, int count, Call call, MailKind kind = MailKind.Goods) => letters.Add(new Letter
    {
        key = ++lastKey,
        kind = kind,
        title = title,
        gifts = [new Gift(item, count)],
        sent = call.Now,
        end = call.Now + Life,
    });

    /// <summary>Sends what the player has paid for. Such a letter never runs out.</summary>
    public void SendBought(Tov_Property item, int count, Call call) => Send("letter_purchase", item, count, call);

    /// <summary>What is there now, the oldest first.</summary>
    public IReadOnlyList<Letter> Waiting(Call call)
    {
        foreach (Letter bought in letters.Where(static letter => letter.IsBought()))
        {
            bought.end = Tov_PostMail.Never;
        }

        letters.RemoveAll(letter => letter.end < call.Now - Keeping);
        return letters.FindAll(letter => letter.end > call.Now);
    }

    /// <summary>A letter with gifts, or a refusal.</summary>
    public Letter Find(int kind, int key, Call call)
    {
        Letter? letter = Waiting(call).FirstOrDefault(letter => letter.key == key && (int)letter.kind == kind);
        return letter is { isTaken: false, gifts.Count: > 0 }
            ? letter
            : throw new Refusal(key <= lastKey ? Tov_NetErrorCode.ALREADY_REWARD : Tov_NetErrorCode.DO_NOT_REWARD, $"letter {key} has nothing to take");
    }

    public void Close(Letter letter)
    {
        letter.isTaken = true;
        if (letter.kind != MailKind.Notice)
        {
            letters.Remove(letter);
        }
    }
}
