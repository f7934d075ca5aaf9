using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>How screens show a guild's banner, name, score and times. The contest has banners of its own (<see cref="ContestSide"/>).</summary>
public static class GuildLook
{
    /// <summary>The number of pictures of each kind. They count from 0.</summary>
    public const int Flags = 30, Emblems = 20;

    /// <summary>The colours of the level beside a name and of the time that is left. Both stand on a dark background.</summary>
    public const string LevelColour = Ink.OnDark, TimeColour = Ink.OnDark;

    public static Sprite? Flag(int number) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"GuildFlag{number:000}");

    public static Sprite? Emblem(int number) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"GuildIcon{number:000}");

    public static void ShowBanner(Picture flag, Picture emblem, int flagNumber, int emblemNumber)
    {
        flag.Sprite = Flag(flagNumber);
        emblem.Sprite = Emblem(emblemNumber);
    }

    public static void ShowBanner(Picture flag, Picture emblem, Tov_GuildInfo guild) => ShowBanner(flag, emblem, guild.flag, guild.emblem);

    /// <summary>Writes a name, and behind it the level in a colour of its own.</summary>
    public static string NameAndLevel(string name, int level, string colour = LevelColour) =>
        $"{Text.Escape(name)} <color={colour}>{Format.Level(level)}</color>";

    public static string MemberCount(int members) => Format.Fraction(members, Tov_GuildManager.MaxMemberCount);

    /// <summary>Writes a raid's score, which is kept in hundredths, in whole points.</summary>
    public static string Score(int hundredths) => Format.Number(hundredths / Tov_RaidManager.ScorePerPoint);
}
