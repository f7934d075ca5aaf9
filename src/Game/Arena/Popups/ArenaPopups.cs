using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a player of the ranking, who may be the one who looks, with the squad.</summary>
public sealed class Tov_Popup_PvpUserInfo : Tov_Popup
{
    public Text userName, guildName, powerScore;
    public Node tierMarkPos;
    public Tov_HeroIcon_F[] heroIcon = [];
    public Picture[] star = [];

    /// <summary>The parent of the stars, which compare the squad with the player's own. It is hidden when this is the player's own squad.</summary>
    public Node stars;

    [State]
    public Tov_PvpUser pvpUser;

    /// <summary>The mark of the player's tier. Reserved: nothing reads it.</summary>
    public Node? tierMark => tierMarkPos.Children.LastOrDefault();

    public override void SetPopup()
    {
        userName.Value = Text.Escape(pvpUser.nickName);
        guildName.Value = Text.Escape(pvpUser.guildName);
        ArenaTier.ShowMark(tierMarkPos, pvpUser.tier);
        ArenaTier.ShowStars(star, pvpUser.star);
        stars.SetActive(pvpUser.userKey != Tov_UserInfo.Instance.userKey);
        HeroIcons.Show(heroIcon, pvpUser.heroDatas);
        powerScore.Value = Format.Number(SquadRules.Power(pvpUser.heroDatas));
    }
}

/// <summary>The rules of a season, above the ladder of its tiers.</summary>
public sealed class Tov_Popup_PvpSeasonInfo : Tov_Popup
{
    public CellList tiers;

    public override void SetPopup()
    {
        Tov_PvpManager arena = Tov_UserInfo.Instance.PvpManager;
        tiers.Show(Tov_Data.Instance.GetPvpTierInfo(arena.selectMode), static (Tov_PvpTierInfo item, PvpTierInfo.Param row) => item.SetInfo(row));
        tiers.Cells<Tov_PvpTierInfo>().ElementAtOrDefault(arena.pvpInfo.tier - 1)?.Select();
    }
}
