/*
 * Calls made here change nothing and make no sound: each body is empty, and the arguments go
 * unread.
 */
namespace Hollin.TovRPG;

internal static class BattleReports
{
    public static void HeroKilled()
    {
    }

    public static void BossKilled()
    {
    }

    public static void HeroSkill()
    {
    }

    public static void PlaySound(int id)
    {
    }

    public static void Voice(string name, string model)
    {
    }
}
