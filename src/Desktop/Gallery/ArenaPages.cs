using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

internal sealed class ArenaPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        .. new[] { 1.2f, 9, 16, 70 }.Select(s => new GamePage($"duel-{s:00}") { Prepare = call => call.Get<SquadBook>().Set(10, call.Get<SquadBook>().Of(1), call), Seconds = s, Open = static () =>
        {
            Tov_UserInfo p = Tov_UserInfo.Instance;
            p.pvpMode = 1;
            p.Ask(new Tov_NetPvpInfo(), apply: a => { p.pvpManager.SetInfo(a); Tov_MainUI.Instance.PvpStart(null); });
        } }),
    ];
}
