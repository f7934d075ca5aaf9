namespace Hollin.TovRPG.Server;

/// <summary>The tabs of the mailbox, as clients number them.</summary>
internal enum MailKind
{
    /// <summary>Notices stay when their gifts are taken.</summary>
    Notice,
    Goods,
    Friend,

    /// <summary>Reserved: no letter is of this kind, so its tab stays empty.</summary>
    Other,
}

internal sealed record Gift(Tov_Property Item, int Count);

/// <summary>One letter in a player's mailbox.</summary>
internal sealed class Letter
{
    /// <summary>The letter's number within the mailbox.</summary>
    public int key;
    public MailKind kind;

    /// <summary>The key of a text, which every player reads in their own language.</summary>
    public string title = "";

    /// <summary>The key of the message's text. Only notices have one.</summary>
    public string message = "";

    public List<Gift> gifts = [];
    public DateTime sent;

    /// <summary>The time at which the letter expires. <see cref="Mailbox.UpToDate"/> puts it off where that is due.</summary>
    public DateTime end;
    public bool isTaken;

    /// <summary>Whether the letter may hold something that the player has paid for. Such letters never expire.</summary>
    public bool IsBought() => title is "letter_purchase" or "letter_pass" or "letter_encore" or "letter_box";
}

/// <summary>The player's letters. Rewards whose answer has no place for goods arrive here.</summary>
[Stored("mail")]
internal sealed class Mailbox
{
    /// <summary>How long most letters stay. A tip in the chat names the two weeks.</summary>
    private static readonly TimeSpan Life = TimeSpan.FromDays(14);

    public int lastKey;

    public List<Letter> letters = [];

    /// <summary>The time at which the client last asked whether there are letters, which each visit to the lobby does.</summary>
    public DateTime seen;

    /// <summary>The time at which the client first asked for the notices. From then on the mailbox has the letter of welcome.</summary>
    public DateTime? welcomed;

    /// <summary>
    /// The player's mailbox, from which the letters that have expired are dropped. It also notes the visit: days on which the player hasn't come don't count,
    /// so neither an absence nor a wrong clock costs a letter.
    /// </summary>
    public static Mailbox UpToDate(Call call)
    {
        Mailbox mailbox = call.Get<Mailbox>();
        mailbox.PutEndsOff(call.Now);
        mailbox.seen = call.Now;
        mailbox.letters.RemoveAll(letter => letter.end <= mailbox.seen);
        return mailbox;
    }

    /// <summary>Sends the player a letter with a gift.</summary>
    /// <param name="title">The key of the letter's title.</param>
    public void Send(string title, Tov_Property item, int count, Call call, MailKind kind = MailKind.Goods) => letters.Add(new Letter
    {
        key = ++lastKey,
        kind = kind,
        title = title,
        gifts = [new Gift(item, count)],
        sent = call.Now,
        end = call.Now + Life,
    });

    /// <summary>Sends several gifts, with a letter for each kind of item.</summary>
    public void SendTogether(string title, IEnumerable<(int Item, int Count)> gifts, Call call)
    {
        foreach (IGrouping<int, int> kind in gifts.GroupBy(static gift => gift.Item, static gift => gift.Count))
        {
            Send(title, (Tov_Property)kind.Key, kind.Sum(), call);
        }
    }

    /// <summary>Sends something for which the player has paid. Such a letter never expires.</summary>
    public void SendBought(Tov_Property item, int count, Call call) => Send("letter_purchase", item, count, call);

    /// <summary>The letter of welcome, or nothing if it hasn't been sent yet. It holds no gift and always stays.</summary>
    public IEnumerable<Letter> Welcome()
    {
        if (welcomed is not { } sent)
        {
            return [];
        }

        var welcome = new Letter
        {
            kind = MailKind.Notice,
            title = "letter_welcome",
            message = "letter_welcome_text",
            sent = sent,
            end = Tov_PostMail.Never,
            isTaken = true,
        };
        return [welcome];
    }

    /// <summary>A letter whose gifts can be taken. The request is refused if there is no such letter.</summary>
    /// <param name="kind">Its tab.</param>
    /// <param name="key">The letter.</param>
    public Letter Find(int kind, int key)
    {
        Letter? letter = letters.Find(letter => letter.key == key && (int)letter.kind == kind);
        if (letter is not { isTaken: false, gifts.Count: > 0 })
        {
            // A letter that was there once has been taken, or has expired. The code is the same for both.
            int code = key <= lastKey ? Tov_NetErrorCode.ALREADY_REWARD : Tov_NetErrorCode.DO_NOT_REWARD;
            throw new Refusal(code, $"letter {key} has nothing to take");
        }

        return letter;
    }

    /// <summary>Notes that the gifts of a letter were taken.</summary>
    public void Close(Letter letter)
    {
        letter.isTaken = true;
        if (letter.kind != MailKind.Notice)
        {
            letters.Remove(letter);
        }
    }

    /// <summary>Gives letters more time: for the days on which the player hasn't come, and until there is room for them in the list.</summary>
    private void PutEndsOff(DateTime now)
    {
        foreach (Letter letter in letters)
        {
            // Many letters come after the mailbox was last asked for, such as the reward of the last thing that the player did before leaving.
            DateTime waitsSince = letter.sent > seen ? letter.sent : seen;
            int missed = Math.Max(0, (now.Date - waitsSince.Date).Days - 1);
            letter.end = letter.IsBought() ? Tov_PostMail.Never : letter.end.AddDays(missed);
        }

        // The letter of welcome takes one place. A letter for which there is no room yet keeps its full time until there is.
        foreach (Letter letter in letters.Skip(Tov_PostMail.MostListed - 1).Where(letter => letter.end < now + Life))
        {
            letter.end = now + Life;
        }
    }
}
