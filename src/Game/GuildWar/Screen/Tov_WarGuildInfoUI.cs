using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A guild's banner, name and score, on dark ground.</summary>
public sealed class Tov_WarGuildInfoUI : Component
{
    /// <summary>The scores' colours, which tell the sides apart. Banners can't do that, since they may have any colour.</summary>
    private static readonly Colour OurColour = Colour.Parse("#BFE8A8"), TheirColour = Colour.Parse("#FFB3A6");

    public Picture flag, mark;
    public Text warScore, guildname;

    public void SetInfo(Tov_GuildWarGuild guild, bool isEnemy)
    {
        GuildLook.ShowBanner(flag, mark, guild.guildInfo);
        warScore.Value = Format.Number(guild.warScore);
        warScore.Colour = isEnemy ? TheirColour : OurColour;
        guildname.Value = GuildLook.NameAndLevel(guild.guildInfo.guildName, guild.guildInfo.level);
    }
}
