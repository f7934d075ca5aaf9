using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>The latest reports of clients, the newest last.</summary>
[Stored("reports")]
internal sealed class Reports
{
    public List<Report> list = [];

    public sealed record Report(string Time, string Text);
}

/// <summary>Keeps a client's report of something that has gone wrong. It needs no account.</summary>
[Endpoint("user/error")]
internal sealed class ErrorLog : Handler<Tov_NetErrorLog.userData, NoData>
{
    /// <summary>The letters that are kept of a report, and the reports that are kept of a player.</summary>
    private const int MostLetters = 4000, MostReports = 50;

    protected override bool NeedsAccount => false;

    protected override NoData Answer(Tov_NetErrorLog.userData body, Call call)
    {
        string text = Wire.Mask(body.description);
        text = text[..Math.Min(text.Length, MostLetters)];
        Log.Warn($"Client {call.UserKey} reports: {text}");

        // Only a real account gets a list of its own, whatever key the report has.
        List<Reports.Report> list = (call.Accounts.Of(call.UserKey) == null ? call.Shared<Reports>() : call.Get<Reports>()).list;
        list.Add(new Reports.Report(Wire.WriteTime(call.Now), text));
        list.RemoveRange(0, Math.Max(0, list.Count - MostReports));
        return new();
    }
}
