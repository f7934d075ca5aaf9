using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The parts of a guild village, in which each member would have a house. Reserved: no screen shows one.

/// <summary>A member's plot.</summary>
public sealed class Tov_GuildMemberHouse : Component
{
    public Picture emptyArea, house, master;
    public Text nickName;
    public Node joinUser, construction, mvp;

    public static Sprite? House(int level) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"nara_002_{level:00}");

    public void Init()
    {
        emptyArea.Node.SetActive(true);
        emptyArea.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", "nara_000");
        Array.ForEach([house.Node, master.Node, construction, mvp, joinUser], static part => part.SetActive(false));
        nickName.Value = "";
    }

    /// <summary>Marks an empty plot on which the player may build.</summary>
    public void SetAreaEnable() => emptyArea.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", "nara_001");

    /// <summary>
    /// Shows a member's plot. The house has no picture until <see cref="BuildEnd"/>, and the master's plot shows the guild's notice.
    /// </summary>
    /// <param name="member">The member who lives there.</param>
    /// <param name="isUser">Whether that is the player.</param>
    public void SetHouse(Tov_GuildMember member, bool isUser)
    {
        emptyArea.Node.SetActive(false);
        house.Node.SetActive(true);
        house.Colour = Colour.Clear;

        // The master has a sign at the house, and the deputy another one.
        master.Node.SetActive(member.IsLeader);
        master.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", member.IsMaster ? "nara_007" : "nara_007_0");
        string mine = isUser ? $"<color={Ink.OnDark}>{Tov_Language.STR("value_Guild_house_mine")}</color>" : "";
        nickName.Value = Text.Escape(member.nickName) + mine;
        if (member.IsMaster)
        {
            string words = Text.Escape(Tov_UserInfo.Instance.guildManager.guildInfo.explain);
            Tov_BubbleManager.Instance.ShowBubbleMessage(Node, words, Tov_MainUI.Instance.Node, aniType: Tov_BubbleObject.Pops);
        }
    }

    /// <summary>Shows the mark of the contest's best member whenever no contest runs.</summary>
    public void SetMVP() => mvp.SetActive(Tov_UserInfo.Instance.guildManager.battleManager.battleStatus > ContestStatus.Running);

    public void BuildHouse()
    {
        Tov_SoundManager.Play(SoundId.Begin);
        construction.SetActive(true);
    }

    public void BuildEnd(int level)
    {
        construction.SetActive(false);
        house.Sprite = House(level);
        house.Colour = Colour.White;
    }
}

/// <summary>A gift that a house has dropped.</summary>
public sealed class Tov_GuildHouseItem : Component
{
    /// <summary>The seconds before a gift begins to fade.</summary>
    private const float FadeDelay = 0.2f;

    /// <summary>The part of its opacity that a gift loses each second. It fades slowly, for ten seconds.</summary>
    private const float FadePace = 0.1f;

    public Picture itemImage;

    [State]
    public int index;

    [State]
    public Action<int>? touchAction;

    public void SetItem(int item)
    {
        itemImage.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", $"menuimg_004_{item - 1}");
        Get<Animator>()!.SetFlag("play", true);
    }

    /// <summary>Tells the village of a press on the gift, and leaves a line about it in the log.</summary>
    public void OnTouchItem()
    {
        Log.Info("Touch");
        touchAction?.Invoke(index);
    }

    /// <summary>Lets the gift fade and removes it.</summary>
    public void TouchAnim()
    {
        Get<Animator>()!.SetFlag("play", false);
        StartRoutine(Fade());

        IEnumerator<Wait> Fade()
        {
            yield return Wait.Seconds(FadeDelay);
            for (float alpha = 1; alpha > 0; alpha -= FadePace * Stage.Clock.Delta)
            {
                itemImage.Colour = Colour.White.WithAlpha(alpha);
                yield return Wait.Frame;
            }

            Node.Destroy();
        }
    }
}

/// <summary>The name of a house's owner.</summary>
public sealed class Tov_HouseInfoPanel : Component
{
    public Text nickName;

    public void SetInfo(Tov_GuildMember member) => nickName.Value = Text.Escape(member.nickName);
}

/// <summary>A leading guild with its house.</summary>
public sealed class Tov_TopGuild : Component
{
    public Picture house, flag, emblem;
    public Text guildName;

    public void SetTopGuild(Tov_GuildInfo guild, int houseLevel)
    {
        ContestSide.ShowBanner(flag, emblem, guild.flag, guild.emblem);
        string rank = Tov_Language.STR("value_rank", Format.Number(guild.ranking));
        guildName.Value = $"{rank} <color={Ink.OnDark}>{Format.Level(guild.level)}</color> {Text.Escape(guild.guildName)}";
        house.Sprite = Tov_GuildMemberHouse.House(houseLevel);
    }
}

/// <summary>A member's name over their figure.</summary>
public sealed class Tov_MemberNameUI : Component
{
    public Text memberName;
    public Node onLineMark;

    [State]
    public Node? target;

    public void SetMemberName(string name, bool online)
    {
        memberName.Value = Text.Escape(name);
        onLineMark.SetActive(online);
    }

    /// <summary>Puts the name where the figure shows on the screen.</summary>
    public void SetPosition()
    {
        if (target.Exists() && Stage.Screen.MainCamera is { } camera)
        {
            Node.Position = camera.WorldToScreen(target.Position);
            Node.LocalScale = Vector2.One;
        }
    }
}
