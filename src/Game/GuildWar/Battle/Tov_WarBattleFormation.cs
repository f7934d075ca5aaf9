using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Places both squads of an attack: the player's with the cards, and the enemy's survivors, who are stronger after each defeat.</summary>
public sealed class Tov_WarBattleFormation : Component, IFormation
{
    /// <summary>The places of the heroes. When the list is empty, those below the formation are taken.</summary>
    public Tov_FomationPoint[] points = [];

    /// <summary>Whether heroes are kept on the deck.</summary>
    public bool checkBound;

    private static Tov_GuildWarManager War => Tov_UserInfo.Instance.guildWarManager;

    private static Tov_GuildWarUser Enemy => War.battleEnemyInfo!;

    public void SetUnit(Node playerRoot, Node enemyRoot)
    {
        points = Squad.Points(this, points);
        LoadPlayerUnits(playerRoot);
        LoadEnemyUnits(enemyRoot);
    }

    public void LoadPlayerUnits(Node playerRoot)
    {
        // The slots could also say how far each skill is charged at the start, but none of the game's does.
        Tov_HeroSlotManager slots = Tov_UserInfo.Instance.warSlot;
        Squad.FindSharedElement(slots.slotInfos);
        var squad = new DuelSquad(Tov_SideLayer.Player, PlayerSquad.War.Heroes) { Slots = slots };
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
        IHeroBonus bonus = isPlayers ? new WarBonus(defeats: 0, War.myEvent) : new WarBonus(Enemy.dieCount, cards: []);
        statistics.Begin();
        bonus.Strengthen(statistics);
        statistics.AddBonuses();
        bonus.Add(statistics, hero.unit.nation);
        statistics.End();
    }
}
