using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Places both squads of an attack: the player's with the cards, and the enemy's survivors, who are stronger after each defeat.</summary>
public sealed class Tov_WarBattleFormation : Component, IFormation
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

    /// <summary>The places of the heroes. When the list is empty, those below the formation are taken.</summary>
    public Tov_FomationPoint[] points = [];

    /// <summary>Whether heroes are kept on the deck.</summary>
    public bool checkBound;

    private static Tov_GuildWarManager War => Tov_UserInfo.Instance.guildWarManager;

    private static Tov_GuildWarUser Enemy => War.battleEnemyInfo!;

    /// <summary>Whether a card helps the heroes of an element.</summary>
    public static bool Helps(int cardId, Tov_Nation nation)
    {
        // The ids count from 1.
        int place = (cardId - 1) % OwnCards;
        bool isStray = place + 1 == StrayCard;
        Tov_Nation helped = isStray ? Tov_Nation.WEI : (Tov_Nation)(place / CardsInGroup);
        return helped == Tov_Nation.NONE || helped == nation;
    }

    public void SetUnit(Node playerRoot, Node enemyRoot)
    {
        points = Squad.Points(this, points);
        LoadPlayerUnits(playerRoot);
        LoadEnemyUnits(enemyRoot);
    }

    public void LoadPlayerUnits(Node playerRoot)
    {
        // The slots tell how far each skill is charged at the start.
        var squad = new DuelSquad(Tov_SideLayer.Player, PlayerSquad.War.Heroes) { Slots = Tov_UserInfo.Instance.warSlot };
        squad.Place(points, playerRoot, SetHeroData);
    }

    public void LoadEnemyUnits(Node enemyRoot)
    {
        Tov_InvenHeroData?[] survivors = [.. Enemy.heroData.Select(static hero => hero is { health: > 0 } ? hero : null)];
        new DuelSquad(Tov_SideLayer.Enemy, survivors).Place(points, enemyRoot, SetHeroData);
    }

    /// <summary>Works out how strong a hero of either side is.</summary>
    public void SetHeroData(Tov_InvenHeroData heroData, Tov_Soldier_Hero hero)
    {
        hero.KeepFromFieldEnds(checkBound);
        bool isPlayers = hero.sideLayer == Tov_SideLayer.Player;

        // MeasuresDefence makes a bonus on defence a fraction of the defence that the hero has at its level.
        var statistics = new HeroStatistics(hero, heroData, isPlayers ? HeroOwner.Player() : Enemy.Owner!) { MeasuresDefence = true };
        statistics.Begin();
        if (!isPlayers && Tov_Data.Instance.GetGuildWarEnemyBuffData(Enemy.dieCount) is { } stronger)
        {
            statistics.Status.attack *= stronger.attack;
            statistics.Status.health *= stronger.health;
        }

        statistics.AddBonuses();
        IEnumerable<Tov_GuildWarEvent> helpfulCards = isPlayers ? War.myEvent.Where(card => Helps(card.id, hero.unit.nation)) : [];
        foreach (Tov_GuildWarEvent card in helpfulCards)
        {
            switch (card.effectId)
            {
                case Attack:
                    statistics.AddAttack(card.value);
                    break;
                case Health:
                    statistics.AddHealth(card.value);
                    break;
                case Cooldown:
                    statistics.ShortenCoolTime(card.value);
                    break;
            }
        }

        statistics.End();
    }
}
