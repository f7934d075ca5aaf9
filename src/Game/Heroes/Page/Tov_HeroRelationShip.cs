using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The third tab of a hero's page: the old friends.</summary>
public sealed class Tov_HeroRelationShip : Component
{
    public Tov_HeroIcon_F heroIcon;
    public HeroPartners partners;

    /// <summary>The text for a player who has at least one of the friends, and the one for a player who has none.</summary>
    public Node backEnable, backDisable;

    public void SetRelationInfo(Tov_InvenHeroData hero)
    {
        bool hasFriend = hero.relationShip.Any(static key => key > 0);
        heroIcon.SetIcon(hero);
        partners.Show(hero);
        backEnable.SetActive(hasFriend);
        backDisable.SetActive(!hasFriend);
    }

    /// <summary>Locks or unlocks a friend whom the player has. Reserved: nothing calls it, since the lock on each card calls the card itself.</summary>
    public void OnLock(int row) => partners.cards[row].OnLock();
}
