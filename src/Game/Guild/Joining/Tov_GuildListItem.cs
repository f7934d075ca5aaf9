using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A guild in the list of the join page. The whole row is its button.</summary>
public sealed class Tov_GuildListItem : Component
{
    public Picture flag, emblem;
    public Text guildName, memberCount, jointype;

    /// <summary>The guild's raid score of the season.</summary>
    public Text battlePoint;

    /// <summary>Marks a guild that has to be asked.</summary>
    public Node closedMark;

    public void SetGuildInfo(Tov_GuildInfo guild)
    {
        bool isOpen = guild.IsOpen;

        // Tours and tests find the rows by these names.
        Node.Name = isOpen ? "openGuild" : "closedGuild";
        GuildLook.ShowBanner(flag, emblem, guild);
        guildName.Value = $"{Text.Escape(guild.guildName)} {Format.Level(guild.level)}";
        memberCount.Value = GuildLook.MemberCount(guild.memberCount);
        battlePoint.Value = GuildLook.Score(guild.guildScore);
        jointype.Value = Tov_Language.STR(isOpen ? "value_Guild_Join_Open" : "value_Guild_Join_Limit");
        closedMark.SetActive(!isOpen);
        Get<Picture>()!.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", isOpen ? "Guild_box00g" : "Guild_box00r");
    }
}
