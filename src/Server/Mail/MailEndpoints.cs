namespace Hollin.TovRPG.Server;

[Endpoint("user/mailbox/list")]
internal sealed class MailboxList : Handler<NoData, Tov_NetMailboxList.ResultInfo>
{
    protected override Tov_NetMailboxList.ResultInfo Answer(NoData body, Call call)
    {
        SendWhatIsDue(call);
        var mailbox = Mailbox.UpToDate(call);
        IEnumerable<Letter> letters = mailbox.Welcome().Concat(mailbox.letters);
        return new() { UserMailBox = [.. letters.Take(Tov_PostMail.MostListed).Select(letter => Row(letter, call))] };
    }

    /// <summary>
    /// Sends what comes by mail without a request of its own: the hearts of friends, the rewards of seasons and wars that are over, and those that the player
    /// has earned in an event or an arena's day and not collected in time.
    /// </summary>
    private static void SendWhatIsDue(Call call)
    {
        call.Get<Friends>().BringHearts(call);
        call.Get<Festival>().SendRest(call);
        call.Get<NewcomerStars>().SendRest(call);

        // Bringing the guild, its war and the arena up to date sends the rewards of what has ended there since the last time.
        if (call.Get<CampaignBook>().Won >= UnlockStage.Guild)
        {
            GuildHall.UpToDate(call);

            // Whoever has left the guild during a war gets its reward too.
            WarOffice.UpToDate(call);
        }

        if (call.Get<CampaignBook>().Won >= UnlockStage.Arena)
        {
            ArenaMode.UpToDate(call);
        }
    }

    private static Tov_NetMailboxList.UserMailBoxData Row(Letter letter, Call call)
    {
        (int Item, int Count)[] gifts = MailTaking.FivePlaces(letter.gifts.Select(static gift => (gift.Item, gift.Count)));
        return new()
        {
            idx = letter.key,
            user_key = call.UserKey,
            sender_nickname = "",
            title = call.Text(letter.title),
            message = letter.message.Length > 0 ? call.Text(letter.message) : "",
            mail_type = (int)letter.kind,
            total_item_count = letter.gifts.Count,
            item_key_01 = gifts[0].Item,
            item_count_01 = gifts[0].Count,
            item_key_02 = gifts[1].Item,
            item_count_02 = gifts[1].Count,
            item_key_03 = gifts[2].Item,
            item_count_03 = gifts[2].Count,
            item_key_04 = gifts[3].Item,
            item_count_04 = gifts[3].Count,
            item_key_05 = gifts[4].Item,
            item_count_05 = gifts[4].Count,
            end_time = Wire.WriteTime(letter.end),
            received_time = Wire.WriteTime(letter.sent),
            mail_reward = letter.isTaken ? 1 : 0,

            // Whether the letter is opened on its own, to show what is in its box.
            mail_unity = MailTaking.IsBox(letter, call) ? 1 : 0,
        };
    }
}

/// <summary>How ordinary gifts are taken.</summary>
internal static class MailTaking
{
    /// <summary>The gifts of a letter have this many places in an answer.</summary>
    private const int Places = 5;

    /// <summary>Fills the places of an answer, the empty ones with zeros.</summary>
    public static (int Item, int Count)[] FivePlaces(IEnumerable<(Tov_Property Item, int Count)> gifts) =>
        [.. gifts.Select(static gift => ((int)gift.Item, gift.Count)).Concat(Enumerable.Repeat((0, 0), Places)).Take(Places)];

    /// <summary>Whether a letter brings a box, which the player opens on its own.</summary>
    public static bool IsBox(Letter letter, Call call) => letter.gifts is [var first, ..] && Rewards.IsBox(first.Item, call);

    /// <summary>
    /// Gives the player what is in a letter, and answers with how much of each they have now. A letter with tickets fills up the player's, however many it
    /// names. While they are full it stays, and then this returns null.
    /// </summary>
    public static Tov_NetMailReceive.ItemData? Take(Letter letter, Call call)
    {
        if (letter.gifts[0].Item == Tov_Property.Ticket && call.Get<Tickets>().IsFull(call))
        {
            return null;
        }

        var totals = new OrderedDictionary<Tov_Property, int>();
        foreach (Gift gift in letter.gifts)
        {
            if (gift.Item == Tov_Property.Ticket)
            {
                totals[gift.Item] = call.Get<Tickets>().FillUp(call);
                continue;
            }

            foreach ((Tov_Property item, int gain) in Rewards.Give(gift.Item, gift.Count, call).Items)
            {
                totals[item] = Total(item, gain, call);
            }
        }

        call.Get<Mailbox>().Close(letter);
        (int Item, int Count)[] rows = FivePlaces(totals.Select(static total => (total.Key, total.Value)));
        return new()
        {
            total_item_count = Math.Min(totals.Count, Places),
            item_key_01 = rows[0].Item,
            item_count_01 = rows[0].Count,
            item_key_02 = rows[1].Item,
            item_count_02 = rows[1].Count,
            item_key_03 = rows[2].Item,
            item_count_03 = rows[2].Count,
            item_key_04 = rows[3].Item,
            item_count_04 = rows[3].Count,
            item_key_05 = rows[4].Item,
            item_count_05 = rows[4].Count,
        };
    }

    /// <summary>How much the player now has of something. Of experience it is what was gained.</summary>
    private static int Total(Tov_Property item, int gain, Call call) => item switch
    {
        Tov_Property.Ticket => call.Get<Tickets>().count,
        Tov_Property.Ticket_PVP => call.Get<ArenaTickets>().Left(call),
        Tov_Property.Ticket_Week => call.Get<DungeonTickets>().Left(call),
        Tov_Property.Ticket_Power => call.Get<RaidTickets>().Left(call),
        Tov_Property.DragonGem => call.Get<Fuel>().Left(call),
        Tov_Property.UserEXP or Tov_Property.UserEXP_Plus => gain,
        _ => call.Get<Bag>()[item],
    };
}

[Endpoint("user/mailbox/acquire")]
internal sealed class MailReceive : Handler<Tov_NetMailReceive.userData, Tov_NetMailReceive.ResultInfo>
{
    protected override Tov_NetMailReceive.ResultInfo Answer(Tov_NetMailReceive.userData body, Call call)
    {
        Letter letter = Mailbox.UpToDate(call).Find(body.mail_type, body.idx);
        if (MailTaking.IsBox(letter, call))
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "boxes are opened, not taken");
        }

        // Tickets without a count tell the client that the letter has stayed.
        return new() { item = MailTaking.Take(letter, call) ?? new() { item_key_01 = (int)Tov_Property.Ticket } };
    }
}

/// <summary>
/// Takes the gifts of every letter of a tab, except those that are opened on their own, and refills of tickets while the player still has half of them.
/// </summary>
[Endpoint("user/mailbox/acquire/all")]
internal sealed class MailReceiveAll : Handler<Tov_NetMailReceiveAll.userData, Tov_NetMailReceiveAll.ResultInfo>
{
    protected override Tov_NetMailReceiveAll.ResultInfo Answer(Tov_NetMailReceiveAll.userData body, Call call)
    {
        bool hasManyTickets = call.Get<Tickets>().IsHalfFull(call);
        bool CanBeTaken(Letter letter) => letter is { isTaken: false, gifts: [var first, ..] } && !MailTaking.IsBox(letter, call)
            && !(hasManyTickets && first.Item == Tov_Property.Ticket);
        Letter[] letters = [.. Mailbox.UpToDate(call).letters.Where(letter => (int)letter.kind == body.mail_type && CanBeTaken(letter))];
        Tov_NetMailReceive.ItemData[] taken = [.. letters.Select(letter => MailTaking.Take(letter, call)).OfType<Tov_NetMailReceive.ItemData>()];

        // The mailbox knows this code and says that it is empty. Everywhere else it would log the player out.
        return taken.Length > 0
            ? new() { item = taken }
            : throw new Refusal(Tov_NetErrorCode.EXIST_NOT_DATA, $"tab {body.mail_type} has nothing to take");
    }
}

/// <summary>Opens a letter with a box of heroes, equipment or materials. The answer tells what came out, not the player's totals.</summary>
[Endpoint("user/mailbox/acquire/only")]
internal sealed class MailReceiveGotcha : Handler<Tov_NetMailReceiveGotcha.userData, Tov_NetMailReceiveGotcha.ResultInfo>
{
    protected override Tov_NetMailReceiveGotcha.ResultInfo Answer(Tov_NetMailReceiveGotcha.userData body, Call call)
    {
        var mailbox = Mailbox.UpToDate(call);
        Letter letter = mailbox.Find(body.mail_type, body.idx);

        // The box comes first. Whatever else is in the letter needs no opening.
        Haul haul = Rewards.Open(letter.gifts[0].Item, letter.gifts[0].Count, call);
        foreach (Gift gift in letter.gifts.Skip(1))
        {
            Rewards.Give(gift.Item, gift.Count, call);
        }

        mailbox.Close(letter);
        Tov_NetMailReceiveGotcha.ResultInfo answer = Wire.Blank<Tov_NetMailReceiveGotcha.ResultInfo>();
        answer.UserGeneral = HeroBook.Rows(haul.Heroes, call);
        answer.UserEquip = [.. haul.Equipment];
        answer.UserItem = [.. haul.Items.Select(static item => new UserItemData { item_key = (int)item.Key, item_count = item.Value })];
        return answer;
    }
}
