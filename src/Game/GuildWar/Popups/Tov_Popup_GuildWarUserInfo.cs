using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a member of either side with the war squad. Of an enemy whom the card "False flag" hides, it tells nothing.</summary>
public sealed class Tov_Popup_GuildWarUserInfo : Tov_Popup
{
    public Text title, userName, powerScore;
    public Picture profileImg;
    public Tov_HeroIcon_F[] heroIcon = [];

    /// <summary>The marks of fallen heroes, by slot.</summary>
    public Node[] deadHero = [];

    /// <summary>The sign that three or more heroes share an element.</summary>
    public Node elementOn;

    public Picture element;

    /// <summary>What the popup shows of an unknown member, and what it shows of a known one.</summary>
    public Node lockInfo, buffInfo;

    /// <summary>Says how to beat an enemy's squad, and what its defeats have done.</summary>
    public Text news;

    /// <summary>Attacks the enemy. It shows only while the player's ship can do that, with <see cref="Tov_Popup.btnClose"/> in place of OK.</summary>
    public Button btnAttack;

    [State]
    public Tov_GuildWarUser userInfo;

    /// <summary>Begins the attack on the enemy, or null if the player's ship can't attack now.</summary>
    [State]
    public Action? attack;

    public override void SetPopup()
    {
        title.Value = Tov_Language.STR(userInfo.enemy ? "value_Guild_war_enemy_info" : "value_Guild_war_our_info");
        profileImg.Sprite = HeroPortrait.Small(userInfo.profile);
        userName.Value = WarTexts.NameAndLevel(userInfo);
        powerScore.Value = WarTexts.Power(userInfo);
        lockInfo.SetActive(userInfo.IsHidden);
        buffInfo.SetActive(!userInfo.IsHidden);
        HeroIcons.Show(heroIcon, userInfo.heroData);
        foreach ((int slot, Node mark) in deadHero.Index())
        {
            mark.SetActive(userInfo.heroData.ElementAtOrDefault(slot) is { health: <= 0 });
        }

        bool isKnownEnemy = userInfo.enemy && !userInfo.IsHidden;
        news.Value = isKnownEnemy ? WarTexts.News(userInfo) : "";
        elementOn.SetActive(userInfo.element >= 0);
        element.Sprite = HeroBadges.Element(Math.Max(userInfo.element, 0));
        btnOk!.Node.SetActive(attack == null);
        btnClose!.Node.SetActive(attack != null);
        btnAttack.Node.SetActive(attack != null);
    }

    public void TellHero(int slot)
    {
        if (userInfo.heroData.ElementAtOrDefault(slot) is { } hero)
        {
            HeroNews.Tell(hero.heroId, Format.LevelFrom0(hero.level));
        }
    }

    public void OnAttack()
    {
        Close();
        attack?.Invoke();
    }
}
