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
