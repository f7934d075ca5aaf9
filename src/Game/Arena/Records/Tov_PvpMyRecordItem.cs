using Stagecraft;
using LogRow = Hollin.TovRPG.Tov_NetPvpRecordList.UserBattleRecordData;

namespace Hollin.TovRPG;

/// <summary>A row of the log from the player's point of view.</summary>
/// <param name="IsAttack">Whether the player has attacked. Otherwise somebody else has attacked the player's stored squad.</param>
/// <param name="Opponent">The other side's name.</param>
/// <param name="Stars">The stars that the attacker has won; 0 if the attack failed.</param>
/// <param name="Points">The change of the player's score.</param>
public sealed record ArenaFight(bool IsAttack, string Opponent, int Stars, int Points)
{
    public bool IsWon => IsAttack == (Stars > 0);

    public static ArenaFight Of(LogRow row) => row.atk_user_key == Tov_UserInfo.Instance.userKey
        ? new(IsAttack: true, row.def_nick_name, row.result, row.atk_point)
        : new(IsAttack: false, row.atk_nick_name, row.result, row.def_point);
}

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
        battleTime.Value = ArenaText.Date(Wire.ReadTime(row.reg_date));
    }
}
