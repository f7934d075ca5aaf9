using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A guild's banner, name and score, on dark ground.</summary>
public sealed class Tov_WarGuildInfoUI : Component
{
    public Picture flag, mark;
    public Text warScore, guildname;

    public void SetInfo(Tov_GuildWarGuild guild)
    {
        GuildLook.ShowBanner(flag, mark, guild.guildInfo);
        warScore.Value = Format.Number(guild.warScore);
        guildname.Value = GuildLook.NameAndLevel(guild.guildInfo.guildName, guild.guildInfo.level);
    }
}
