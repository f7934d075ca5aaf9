using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A member's squad.</summary>
public sealed class Tov_Popup_GuildMemberInfo : Tov_Popup
{
    public Text userName, powerScore;
    public Tov_HeroIcon_F[] slot = [];

    [State]
    public Tov_GuildMember guildMember;

    public override void SetPopup()
    {
        userName.Value = Text.Escape(guildMember.nickName);
        powerScore.Value = Format.Number(guildMember.battlePoint);
        ShowHeroes(slot, guildMember.heroDatas ?? []);
    }

    /// <summary>Fills a row of icons and hides those without a hero.</summary>
    internal static void ShowHeroes(Tov_HeroIcon_F[] icons, IReadOnlyList<Tov_InvenHeroData?> heroes)
    {
        foreach ((int i, Tov_HeroIcon_F icon) in icons.Index())
        {
            Tov_InvenHeroData? hero = heroes.ElementAtOrDefault(i);
            icon.Node.SetActive(hero != null);
            icon.SetIcon(hero, isNew: false);
        }
    }
}
