using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The order to attack an enemy within reach.</summary>
/// <param name="WhyNotNow">Tells why the player's ship has to wait, or gives null if it is ready.</param>
/// <param name="Begin">Begins the attack.</param>
public sealed record AttackOrder(Func<string?> WhyNotNow, Action Begin);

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

    /// <summary>Attacks the enemy. It shows only if the enemy lies within reach, with <see cref="Tov_Popup.btnClose"/> in place of OK.</summary>
    public Button btnAttack;

    [State]
    public Tov_GuildWarUser userInfo;

    /// <summary>Null if the enemy lies out of reach, and for allies.</summary>
    [State]
    public AttackOrder? attack;

    public override void SetPopup()
    {
        title.Value = Tov_Language.STR(userInfo.enemy ? "value_Guild_war_enemy_info" : "value_Guild_war_our_info");

        // The server sends no portrait of a hidden enemy.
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

    /// <summary>Begins the attack. While the ship isn't ready, this only says so, and the player can press again.</summary>
    public void OnAttack()
    {
        if (attack!.WhyNotNow() is { } reason)
        {
            Popups.Refuse(reason);
            return;
        }

        Close();
        attack.Begin();
    }
}
