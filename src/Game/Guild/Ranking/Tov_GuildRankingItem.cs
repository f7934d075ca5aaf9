using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A guild in the ranking. The first three have a medal and a ground of their own.</summary>
public sealed class Tov_GuildRankingItem : Component
{
    // The pictures of the first three places, and one for all others.
    private static readonly string[] Grounds = ["Guild_box09", "Guild_box10", "Guild_box11", "Guild_box12"];
    private static readonly string[] Medals = ["UI_PVP_Rank00", "UI_PVP_Rank01", "UI_PVP_Rank02", "UI_PVP_Rank03"];

    public Picture backImag, rankIcon, flag, mark;
    public Text rank, guildName;

    /// <summary>The guild's raid score of the season.</summary>
    public Text battlePoint;

    public void SetGuildRankingItem(Tov_GuildInfo guild)
    {
        bool isInTopThree = guild.ranking is >= 1 and <= 3;
        int look = isInTopThree ? guild.ranking - 1 : Medals.Length - 1;
        backImag.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", Grounds[look]);
        rankIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", Medals[look]);
        GuildLook.ShowBanner(flag, mark, guild);
        rank.Value = Format.Number(guild.ranking);
        guildName.Value = Text.Escape(guild.guildName);
        battlePoint.Value = GuildLook.Score(guild.guildScore);
    }
}
