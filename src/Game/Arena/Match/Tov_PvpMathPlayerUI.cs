using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The card of one side of a match, with the figures of its squad in front of it.</summary>
public sealed class Tov_PvpMathPlayerUI : Component
{
    public Node tierMarkPos;
    public Text? nickName, guildName, point, rank;

    /// <summary>The squad's power.</summary>
    public Text? battelPoint;

    public Tov_HeroIcon_F[] heroIcon = [];

    /// <summary>Where the figures stand, by slot.</summary>
    public Node[] heroPos = [];

    [State]
    public Tov_PvpUser? pvpPlayer;

    public void SetPlayer(Tov_PvpUser user)
    {
        ClearInfo();
        pvpPlayer = user;
        ArenaTier.ShowMark(tierMarkPos, user.tier);
        nickName?.Value = Text.Escape(user.nickName);
        guildName?.Value = user.guildName.Length > 0 ? $"{Text.Escape(user.guildName)} · {ArenaTier.Name(user.tier)}" : ArenaTier.Name(user.tier);
        point?.Value = Format.Number(user.battlePoint);
        rank?.Value = Format.Number(user.rank);
        battelPoint?.Value = Format.Number(user.powerScore);
        user.ShowHeroes(heroIcon);
        foreach ((Node place, Tov_InvenHeroData? hero) in heroPos.Zip(user.heroDatas))
        {
            if (hero != null && Tov_AssetLoader.Instance.InstantiateFromFile("hero", hero.heroId.ToString(CultureInfo.InvariantCulture), place) is { } figure)
            {
                HeroPortrait.Strike(figure, "idle");
            }
        }
    }

    public void ClearInfo()
    {
        Array.ForEach([.. heroPos.Append(tierMarkPos).SelectMany(static place => place.Children)], static shown => shown.Destroy());
        Array.ForEach(heroIcon, static icon => icon.Node.SetActive(false));
    }
}
