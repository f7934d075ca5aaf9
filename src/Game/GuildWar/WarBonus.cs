namespace Hollin.TovRPG;

/// <summary>What the war adds to the heroes of a ship: each time that an enemy is sunk, its heroes come back stronger, and cards help whoever holds them.</summary>
public sealed class WarBonus(int defeats, IEnumerable<Tov_GuildWarEvent> cards) : IHeroBonus
{
    /// <summary>The effects of cards that count in a battle, by their ids in the table.</summary>
    private const int Attack = 1, Health = 2, Cooldown = 3;

    /// <summary>
    /// The number of cards that help the same heroes, and that of all cards for single players. The table lists the cards in groups: the first three help all
    /// heroes, and each further three the heroes of one element, in the order of <see cref="Tov_Nation"/>. After the cards for single players, those for the
    /// whole guild begin in the same order again.
    /// </summary>
    private const int CardsInGroup = 3, OwnCards = 18;

    /// <summary>The id of a card that is listed in the first element's group, but helps the heroes of the second element.</summary>
    private const int StrayCard = 6;

    /// <summary>Whether a card helps the heroes of an element.</summary>
    public static bool Helps(int cardId, Tov_Nation nation)
    {
        // The ids count from 1.
        int place = (cardId - 1) % OwnCards;
        bool isStray = place + 1 == StrayCard;
        Tov_Nation helped = isStray ? Tov_Nation.WEI : (Tov_Nation)(place / CardsInGroup);
        return helped == Tov_Nation.NONE || helped == nation;
    }

    public void Strengthen(HeroStatistics hero)
    {
        if (defeats > 0 && Tov_Data.Instance.GetGuildWarEnemyBuffData(defeats) is { } stronger)
        {
            hero.Status.attack *= stronger.attack;
            hero.Status.health *= stronger.health;
        }
    }

    public void Add(HeroStatistics hero, Tov_Nation nation)
    {
        foreach (Tov_GuildWarEvent card in cards.Where(card => Helps(card.id, nation)))
        {
            switch (card.effectId)
            {
                case Attack:
                    hero.AddAttack(card.value);
                    break;
                case Health:
                    hero.AddHealth(card.value);
                    break;
                case Cooldown:
                    hero.ShortenCoolTime(card.value);
                    break;
            }
        }
    }

    /// <summary>
    /// What a quicker skill is worth. Against an equal squad, skills that charge a tenth sooner won 67 % of 600 duels, and a tenth more power 65 %.
    /// </summary>
    public float HiddenWorth(Tov_Nation nation) => cards.Where(card => card.effectId == Cooldown && Helps(card.id, nation)).Sum(static card => card.value);
}
