using Stagecraft;
using LogRow = Hollin.TovRPG.Tov_NetPvpRecordList.UserBattleRecordData;

namespace Hollin.TovRPG;

/// <summary>A fight in the player's record.</summary>
public sealed class Tov_PvpMyRecordItem : Component
{
    public Picture[] pointStar = [];
    public Text nickName, winText, getScore, battleTime;

    /// <summary>A sword for an attack, a shield for a defence.</summary>
    public Node attackIcon, defenceIcon;

    /// <summary>The row's edge, whose colour tells a victory from a defeat.</summary>
    public Picture edge;

    /// <summary>The colour for a defeat, and the one for a victory.</summary>
    public Colour[] crWinTextColor = [];

    public void SetItem(LogRow row)
    {
        var fight = ArenaFight.Of(row);
        ArenaTier.ShowStars(pointStar, fight.Stars);
        foreach (Picture star in pointStar)
        {
            // The stars of a lost defence are the opponent's, and no reward.
            star.Colour = fight.IsAttack ? Colour.White : crWinTextColor[0];
        }

        attackIcon.SetActive(fight.IsAttack);
        defenceIcon.SetActive(!fight.IsAttack);
        nickName.Value = Text.Escape(fight.Opponent);
        winText.Value = Tov_Language.STR((fight.IsWon, fight.IsAttack) switch
        {
            (true, true) => "pvp_win_attack",
            (true, false) => "pvp_win_defence",
            (false, true) => "pvp_lose_attack",
            (false, false) => "pvp_lose_defence",
        });
        edge.Colour = winText.Colour = getScore.Colour = crWinTextColor[fight.IsWon ? 1 : 0];
        getScore.Value = (fight.Points > 0 ? "+" : "") + Format.Number(fight.Points);
        battleTime.Value = Format.Date(Wire.ReadTime(row.reg_date));
    }
}
