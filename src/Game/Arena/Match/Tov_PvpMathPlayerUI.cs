using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The card of one side of a match, with the figures of its squad in front of it.</summary>
public sealed class Tov_PvpMathPlayerUI : Component
{
    public Node tierMarkPos;
    public Text? nickName;

    /// <summary>The guild and behind it the tier. For a player without a guild it is the tier alone.</summary>
    public Text? guildName;

    public Text? rank;

    /// <summary>The player's score in the arena.</summary>
    public Text? point;

    /// <summary>The squad's power. The <see cref="Tov_PvpUser.battlePoint"/> of a player is the score instead.</summary>
    public Text? battelPoint;

    public Tov_HeroIcon_F[] heroIcon = [];

    /// <summary>The places of the figures, by slot.</summary>
    public Node[] heroPos = [];

    /// <summary>The player whom the card shows.</summary>
    [State]
    public Tov_PvpUser? pvpPlayer;

    public void SetPlayer(Tov_PvpUser user)
    {
        ClearInfo();
        pvpPlayer = user;
        ArenaTier.ShowMark(tierMarkPos, user.tier);
        nickName?.Value = Text.Escape(user.nickName);
        string tier = ArenaTier.Name(user.tier);
        guildName?.Value = user.guildName.Length > 0 ? $"{Text.Escape(user.guildName)} · {tier}" : tier;
        point?.Value = Format.Number(user.battlePoint);
        rank?.Value = Format.Number(user.rank);
        battelPoint?.Value = Format.Number(user.powerScore);
        HeroIcons.Show(heroIcon, user.heroDatas);
        HeroPortrait.Stand([.. user.heroDatas.Select(static hero => hero?.heroId ?? 0)], heroPos, "idle");
    }

    public void TellHero(int slot)
    {
        if (pvpPlayer?.heroDatas.ElementAtOrDefault(slot) is { } hero)
        {
            HeroNews.Tell(hero.heroId, Format.LevelFrom0(hero.level));
        }
    }

    /// <summary>Takes the figures, the icons and the tier's mark away. The texts stay until the next player comes.</summary>
    public void ClearInfo()
    {
        Node[] figuresAndMark = [.. heroPos.Append(tierMarkPos).SelectMany(static place => place.Children)];
        Array.ForEach(figuresAndMark, static shown => shown.Destroy());
        Array.ForEach(heroIcon, static icon => icon.Node.SetActive(false));
    }
}
