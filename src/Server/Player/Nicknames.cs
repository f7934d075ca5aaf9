namespace Hollin.TovRPG.Server;

/// <summary>Which names a player may have. The client checks the same before it asks.</summary>
internal static class Nicknames
{
    private const int Shortest = 3;
    private const int Longest = 8;

    /// <summary>Names that would pass for somebody who runs the game.</summary>
    private static readonly string[] Reserved = ["admin", "gamemaster", "운영자", "관리자", "system"];

    public static void Check(string nickname, Call call)
    {
        if (nickname.Length is < Shortest or > Longest || !nickname.All(IsAllowed)
            || Reserved.Any(word => nickname.Contains(word, StringComparison.OrdinalIgnoreCase)))
        {
            throw new Refusal(Tov_NetErrorCode.NOT_USE_NICKNAME, "that name is not allowed");
        }

        if (call.Accounts.IsTaken(nickname))
        {
            throw new Refusal(Tov_NetErrorCode.EXIST_NICKNAME, "that name is taken");
        }
    }

    /// <summary>In names of players and of guilds.</summary>
    public static bool IsAllowed(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is >= '\uAC00' and <= '\uD7A2';
}
