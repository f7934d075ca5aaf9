namespace Hollin.TovRPG.Server;

/// <summary>The four boxes of the mail, as clients number them.</summary>
internal enum MailKind
{
    /// <summary>Notices, which stay after they have been read.</summary>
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

    /// <summary>The key of the message's text. Only notices have one.</summary>
    public string message = "";

    public List<Gift> gifts = [];
    public DateTime sent;
    public DateTime end;
    public bool isTaken;

    /// <summary>Whether the letter may hold something for which the player has paid. Such a letter never expires.</summary>
    public bool IsBought() => title is "letter_purchase" or "letter_pass" or "letter_encore" or "letter_box";
}

/// <summary>The player's letters. Rewards whose answer has no place for goods arrive here.</summary>
[Stored("mail")]
internal sealed class Mailbox
{
    private static readonly TimeSpan Life = TimeSpan.FromDays(14);

    public int lastKey;

    public List<Letter> letters = [];

    /// <summary>The time at which the client last asked whether there are letters, which each visit to the lobby does.</summary>
    public DateTime seen;

    /// <summary>The time at which the client first asked for the notices. From then on the mailbox has the letter of welcome.</summary>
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

    /// <summary>Sends something for which the player has paid. Such a letter never expires.</summary>
    public void SendBought(Tov_Property item, int count, Call call) => Send("letter_purchase", item, count, call);

    /// <summary>
    /// The letters in the mailbox, the oldest first. For the date at which a letter expires, only days count on which somebody has played. So neither
    /// an absence nor a wrong clock costs a letter.
    /// </summary>
    public IReadOnlyList<Letter> Waiting(Call call)
    {
        int missed = seen == default ? 0 : Math.Max(0, (call.Now.Date - seen.Date).Days - 1);
        foreach (Letter letter in letters)
        {
            letter.end = letter.IsBought() ? Tov_PostMail.Never : letter.end.AddDays(letter.sent <= seen ? missed : 0);
        }

        seen = call.Now;
        letters.RemoveAll(letter => letter.end <= seen);
        return letters;
    }

    /// <summary>A letter with gifts. The request is refused if there is none.</summary>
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
