using Stagecraft;
using LogRow = Hollin.TovRPG.Tov_NetPvpRecordList.UserBattleRecordData;

namespace Hollin.TovRPG;

/// <summary>The player's last fights, attacks and defences alike, and their summary.</summary>
public class Tov_PvpMyRecordPage : Tov_PvpPage
{
    public CellList itemList;
    public Text recordText_total, recordText_win_3, recordText_win_2, recordText_win_1, recordText_getStar, recordText_getScore;
    public Text recordText_mostMatch, recordText_mostWin, recordText_mostLose;

    /// <summary>
    /// Whether the server has told of any fights. Until then the page asks whenever it opens. After that it keeps its list. The player's next fight makes a
    /// new page, which also shows the defences since then.
    /// </summary>
    [State]
    public bool bLoadList;

    public override void Open()
    {
        base.Open();
        if (!bLoadList)
        {
            RequestRecordList();
        }
    }

    public virtual void RequestRecordList() => this.Ask(new Tov_NetPvpRecordList(), show: ResultRecordList);

    public void ResultRecordList(Tov_NetPvpRecordList.ResultInfo answer)
    {
        bLoadList = answer.battle_log.Length > 0;
        itemList.Show(answer.battle_log, static (Tov_PvpMyRecordItem item, LogRow row) => item.SetItem(row));
        SetRecordInfo([.. answer.battle_log.Select(ArenaFight.Of)]);
    }

    public void SetRecordInfo(ArenaFight[] fights)
    {
        ArenaFight[] won = Array.FindAll(fights, static fight => fight.IsWon);
        ArenaFight[] lost = Array.FindAll(fights, static fight => !fight.IsWon);
        ShowTotal(won.Length, lost.Length);
        ShowWins(recordText_win_3, stars: 3, won);
        ShowWins(recordText_win_2, stars: 2, won);
        ShowWins(recordText_win_1, stars: 1, won);
        recordText_getStar.Value = Tov_Language.STR("pvp_record_getstar") + Format.Number(won.Sum(static fight => fight.Stars));
        recordText_getScore.Value = Tov_Language.STR("pvp_record_getscore") + ArenaText.Score(won.Sum(static fight => fight.Points));
        ShowMostOften(recordText_mostMatch, "pvp_record_mostmatch", fights);
        ShowMostOften(recordText_mostWin, "pvp_record_mostwin", won);
        ShowMostOften(recordText_mostLose, "pvp_record_mostlose", lost);
    }

    /// <summary>Writes the numbers of victories and defeats, and the part of the victories in per cent.</summary>
    private void ShowTotal(int won, int lost)
    {
        string wins = Tov_Language.STR("value_win", Format.Number(won));
        string defeats = Tov_Language.STR("value_lose", Format.Number(lost));
        int fights = won + lost;
        int percent = fights == 0 ? 0 : (int)Math.Round(100.0 * won / fights);
        string count = $"{Tov_Language.STR("pvp_record_total")}{wins} {defeats}";
        string rate = $"{Tov_Language.STR("pvp_record_win")}{percent}%";
        recordText_total.Value = $"{count} / {rate}";
    }

    /// <summary>Writes how many victories have brought the given number of stars.</summary>
    private static void ShowWins(Text line, int stars, ArenaFight[] won)
    {
        string count = Format.Number(won.Count(fight => fight.Stars == stars));

        // The texts of the lines below bring their colon. These also stand on the guild's board, without one.
        line.Value = $"{Tov_Language.STR($"pvp_win_{stars}")}: {Tov_Language.STR("value_count", count)}";
    }

    /// <summary>
    /// Shows a line with the opponent whom the player has met most often in these fights. Of several with the same number it is the one whom the list
    /// names first. Without fights the line and its icon are hidden.
    /// </summary>
    private static void ShowMostOften(Text line, string label, ArenaFight[] fights)
    {
        string? name = fights.GroupBy(static fight => fight.Opponent).MaxBy(static same => same.Count())?.Key;
        line.Value = name != null ? Tov_Language.STR(label) + Text.Escape(name) : "";
        line.Node.SetActive(name != null);
    }
}
