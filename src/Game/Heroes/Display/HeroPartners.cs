using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A hero's old friends side by side: other heroes who make this one stronger if they belong to the same player. Its template is
/// <c>menuui/hero-partners</c>.
/// </summary>
public sealed class HeroPartners : Component
{
    public PartnerCard[] cards = [];

    /// <summary>Shows the friends of one of the player's heroes. Those whom the player doesn't have are pale.</summary>
    public void Show(Tov_InvenHeroData hero) => Show([.. OldFriend.Of(hero)], paleIfMissing: true);

    /// <summary>Shows the friends that the table names, all at level 1.</summary>
    public void Show(int heroId) => Show([.. OldFriend.Of(heroId)], paleIfMissing: false);

    private void Show(OldFriend[] friends, bool paleIfMissing)
    {
        foreach ((int i, PartnerCard card) in cards.Index())
        {
            card.Node.SetActive(i < friends.Length);
            if (i < friends.Length)
            {
                card.Show(friends[i], paleIfMissing);
            }
        }
    }
}
