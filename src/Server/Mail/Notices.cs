namespace Hollin.TovRPG.Server;

/// <summary>
/// Tells a new player what the game is, and that the other players are made up: with notices in the lobby during the first days, and with a letter that
/// stays, <see cref="Mailbox.Welcome"/>.
/// </summary>
[Endpoint("user/notice")]
internal sealed class Notices : Handler<NoData, Tov_NetNotice.ResultInfo>
{
    /// <summary>The kinds of notice, as clients number them.</summary>
    private const int Line = 1, Popup = 3;

    private static readonly TimeSpan ShownFor = TimeSpan.FromDays(2);

    protected override Tov_NetNotice.ResultInfo Answer(NoData body, Call call)
    {
        call.Get<Mailbox>().welcomed ??= call.Now;
        DateTime start = call.Accounts.MadeAt(call.UserKey), end = start + ShownFor;
        return new() { notice = call.Now < end ? [Notice(Line, "notice_line"), Notice(Popup, "letter_welcome_text")] : [] };

        NoticeData Notice(int kind, string text) =>
            new() { idx = kind, msg_type = kind, msg = call.Text(text), start_time = Wire.WriteTime(start), end_time = Wire.WriteTime(end) };
    }
}
