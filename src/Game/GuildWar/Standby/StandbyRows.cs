using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A guild as it stands before the war.</summary>
public sealed class Tov_WarMatchGuildInfoUI : Component
{
    public Text memberCount, guildName, totalPoint;
    public Picture flag, mark;

    public void SetGuildInfo(Tov_GuildWarGuild side)
    {
        memberCount.Value = Format.Number(side.remainMeber);
        guildName.Value = GuildLook.NameAndLevel(side.guildInfo.guildName, side.guildInfo.level);
        totalPoint.Value = Tov_Language.STR("value_Guild_war_total_point", Format.Number(side.battlePoint));
        GuildLook.ShowBanner(flag, mark, side.guildInfo);
    }
}

/// <summary>A member, who is ready or still has to set a squad.</summary>
public sealed class Tov_WarMemberReady : Component
{
    public Node wait, ready;
    public Text memberName;
    public Picture face;

    /// <summary>The mark of the player's own row.</summary>
    public Node own;

    public void SetMemeberState(Tov_GuildWarUser member)
    {
        // The rows of the war have no portraits before it begins, so the portrait is that of the guild's own list.
        Tov_GuildMember? known = Array.Find(Tov_UserInfo.Instance.guildManager.members, mate => mate.userKey == member.userKey);
        face.Sprite = HeroPortrait.Small(known?.profile ?? member.profile);
        face.IsGrey = !member.isReady;
        own.SetActive(member.userKey == Tov_UserInfo.Instance.userKey);

        // The war's records count levels from 0.
        memberName.Value = GuildLook.NameAndLevel(member.name, member.level + 1, colour: Ink.Name);
        wait.SetActive(!member.isReady);
        ready.SetActive(member.isReady);
    }
}
