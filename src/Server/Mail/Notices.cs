namespace Hollin.TovRPG.Server;

/// <summary>
/// Tells a new player what the game is, and that the other players are made up: with notices in the lobby during the first days, and with a letter that
/// stays, <see cref="Mailbox.Welcome"/>. Everybody also gets a line about a battle that broke off before the present login or, without one,
/// about what is new in the guild's war.
/// </summary>
[Endpoint("user/notice")]
internal sealed class Notices : Handler<NoData, Tov_NetNotice.ResultInfo>
{
    private static readonly TimeSpan ShownFor = TimeSpan.FromDays(2);

    protected override Tov_NetNotice.ResultInfo Answer(NoData body, Call call)
    {
        call.Get<Mailbox>().welcomed ??= call.Now;
        DateTime made = call.Accounts.MadeAt(call.UserKey);
        var notices = new List<NoticeData>();

        // A client shows one line at each start of the program, which is the first of them.
        if (call.Get<Battle>().refundLogin == call.Account.UniqueKey)
        {
            notices.Add(Notice(NoticeData.Line, call.Text("notice_battle"), call.Now));
        }
        else if (call.Get<Battle>().forfeitLogin == call.Account.UniqueKey)
        {
            notices.Add(Notice(NoticeData.Line, call.Text("notice_lost_battle"), call.Now));
        }
        else if (WarBulletin.TakeNews(call) is { } news)
        {
            notices.Add(Notice(NoticeData.Line, news, call.Now));
        }

        if (call.Now < made + ShownFor)
        {
            notices.AddRange([Notice(NoticeData.Line, call.Text("notice_line"), made), Notice(NoticeData.Popup, call.Text("letter_welcome_text"), made)]);
        }

        if (notices.Exists(static notice => notice.msg_type == NoticeData.Line))
        {
            // A client shows one line at each start, so news of the guild war now wait for the next login.
            call.Get<Captain>().newsLogin = call.Account.UniqueKey;
        }

        return new() { notice = [.. notices] };

        static NoticeData Notice(int kind, string words, DateTime start) => new()
        {
            idx = kind,
            msg_type = kind,
            msg = words,
            start_time = Wire.WriteTime(start),
            end_time = Wire.WriteTime(start + ShownFor),
        };
    }
}
