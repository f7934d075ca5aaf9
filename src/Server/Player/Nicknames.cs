namespace Hollin.TovRPG.Server;

/// <summary>Which names a new player may take.</summary>
internal static class Nicknames
{
    /// <summary>Names that sound like somebody who runs the game.</summary>
    private static readonly string[] Reserved = ["admin", "gamemaster", "운영자", "관리자", "system"];

    /// <summary>Refuses the request if a new player can't take the name.</summary>
    public static void Check(string nickname, Call call)
    {
        bool isWellFormed = nickname.Length is >= NameRule.Shortest and <= NameRule.Longest && nickname.All(NameRule.IsAllowed);
        bool isReserved = Reserved.Any(word => nickname.Contains(word, StringComparison.OrdinalIgnoreCase));
        if (!isWellFormed || isReserved)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_USE_NICKNAME, "that name is not allowed");
        }

        if (call.Accounts.IsTaken(nickname))
        {
            throw new Refusal(Tov_NetErrorCode.EXIST_NICKNAME, "that name is taken");
        }
    }
}
