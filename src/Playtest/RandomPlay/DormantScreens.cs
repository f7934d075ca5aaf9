namespace Playtest;

/// <summary>The screens that are built although nothing opens them for a player. Random players must reach all others, and none of these.</summary>
internal static class DormantScreens
{
    public static readonly (string Reason, string[] Screens)[] Groups =
    [
    ];

    public static IEnumerable<string> All => Groups.SelectMany(static group => group.Screens);
}
