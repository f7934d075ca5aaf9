using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Places both sides of a duel in the arena: the squads with all that strengthens them, and the soldiers that the upgrades give.</summary>
public sealed class Tov_PvpFormation : Component, IFormation
{
    /// <summary>In the limit battle, to which no screen leads, equipment counts for both sides once the player has reached this tier.</summary>
    private const int EquipmentTier = 7;

    /// <summary>The part of its own value that a guild buff adds to a hero's health or attack.</summary>
    private const float BuffBonus = 0.1f;

    /// <summary>The places of heroes and soldiers. When the list is empty, those below the formation are taken.</summary>
    public Tov_FomationPoint[] points = [];

    /// <summary>The player's standing in the arena that is being played.</summary>
    [State]
    public Tov_PvpManager pvpManager;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_PvpUserInfo Opponent => Tov_PvpUserInfo.Instance;

    public void SetUnit(Node playerRoot, Node enemyRoot)
    {
        points = Squad.Points(this, points);
        pvpManager = Player.PvpManager;
        LoadPlayerUnits(playerRoot);
        LoadEnemyUnits(enemyRoot);
    }

    public void LoadPlayerUnits(Node playerRoot)
    {
        Squad.FindSharedElement(Player.PvpHeroSlot.slotInfos);
        Load(Tov_SideLayer.Player, playerRoot, Player.PvpHeroSlot, Player.heroInven, pvpManager);
    }

    public void LoadEnemyUnits(Node enemyRoot) => Load(Tov_SideLayer.Enemy, enemyRoot, Opponent.pvpHeroSlot, Opponent.heroInven, Opponent.pvpManager);

    /// <summary>Works out how strong a hero of either side is. The opponent's heroes have their ids as keys.</summary>
    public void SetHeroData(int invenKey, Tov_Soldier_Hero hero)
    {
        hero.KeepFromFieldEnds(on: true);
        bool isPlayers = hero.sideLayer == Tov_SideLayer.Player;
        Tov_Inventory_Hero heroes = isPlayers ? Player.heroInven : Opponent.heroInven;
        if (heroes.GetItem(invenKey) is not { } data)
        {
            return;
        }

        HeroOwner owner = isPlayers ? HeroOwner.Player() : OpponentAsOwner();
        bool countsEquipment = !pvpManager.IsLimitBattle || pvpManager.pvpInfo.tier >= EquipmentTier;
        if (!countsEquipment)
        {
            owner = owner with { Equipment = static _ => null };
        }

        // With MeasuresDefence, a bonus of 10% is a tenth of the defence that the hero has at its level. Otherwise it would be a tenth of the template's.
        var statistics = new HeroStatistics(hero, data, owner) { MeasuresDefence = true };
        statistics.Begin();
        statistics.AddBonuses();

        // A guild has one buff at most, which the opponent's record names by its number, counted from 1.
        bool HasBuff(Tov_GuildBuff.GUILDBUFF buff) => isPlayers
            ? Player.guildManager.HasBuff(buff)
            : pvpManager.matchPlayer?.guildBuff == (int)buff + 1;
        statistics.AddHealth(HasBuff(Tov_GuildBuff.GUILDBUFF.Blood_Health) ? BuffBonus : 0);
        statistics.AddAttack(HasBuff(Tov_GuildBuff.GUILDBUFF.Power_attack) ? BuffBonus : 0);
        Tov_PvpManager standing = isPlayers ? pvpManager : Opponent.pvpManager;
        AddUpgrades(statistics, standing.upgradeInfo, data.element);
        statistics.End();
    }

    /// <summary>Gives a soldier the attack and health of its kind and level, raised by the side's upgrades for soldiers.</summary>
    public void SetSoldierData(Tov_PvpUpgradeInfo[] upgrades, Tov_UserSoldierData soldierData, Tov_Soldier soldier)
    {
        soldier.KeepFromFieldEnds(on: true);
        Tov_UnitStatus template = soldier.unit.status;
        soldier.level = soldierData.level;
        float attackBonus = upgrades.ValueOf(ArenaUpgrade.SoldierAttack);
        float healthBonus = upgrades.ValueOf(ArenaUpgrade.SoldierHealth);
        soldier.status.attack = (template.attack + soldierData.Attack) * (1 + attackBonus);
        soldier.status.health = (template.health + soldierData.Health) * (1 + healthBonus);
        soldier.status.defence = template.defence;

        // These are the full health, and the numbers by which buffs are measured.
        soldier.originalStatus.attack = soldier.status.attack;
        soldier.originalStatus.health = soldier.status.health;
        soldier.originalStatus.defence = soldier.status.defence;
    }

    private HeroOwner OpponentAsOwner() => new()
    {
        Equipment = Opponent.equipInven.GetItem,
        Lanterns = pvpManager.matchPlayer?.skillPoint ?? [],

        // An opponent's record has the old friend's level band itself, or -1 without a friend.
        FriendBand = static band => band >= 0 ? band : null,

        // The element that three or more of the opponent's heroes share is -1 if there is none.
        SharesElement = pvpManager.matchPlayer?.element >= 0,
    };

    /// <param name="statistics">The hero's numbers.</param>
    /// <param name="upgrades">The upgrades of the hero's side.</param>
    /// <param name="element">The hero's element. Each has a drill of its own.</param>
    private static void AddUpgrades(HeroStatistics statistics, Tov_PvpUpgradeInfo[] upgrades, int element)
    {
        float[] drill = upgrades.Of(ArenaUpgrade.FirstDrill + element);
        float attack = drill[0];
        float health = drill[1];
        float defence = drill[2];
        statistics.AddAttack(attack);
        statistics.AddHealth(health);
        statistics.Status.defence += statistics.Reference.defence * defence;
        statistics.Status.addSkillDamage += upgrades.ValueOf(ArenaUpgrade.SkillDamage);
    }

    /// <summary>Places the heroes and the soldiers of a side.</summary>
    private void Load(Tov_SideLayer side, Node root, Tov_HeroSlotManager slots, Tov_Inventory_Hero inventory, Tov_PvpManager standing)
    {
        Tov_InvenHeroData?[] chosen = [.. slots.slotInfos.Select(slot => inventory.GetItem(slot.invenKey))];
        var squad = new DuelSquad(side, chosen) { Leaders = standing.pvpInfo.leaderSlot, Slots = slots };
        List<Tov_Soldier_Hero> heroes = squad.Place(points, root, (data, hero) => SetHeroData(data.invenKey, hero));

        // A skill is ready when skillCool has risen to maxCool.
        heroes.ForEach(hero => hero.skillCool += hero.maxCool * standing.upgradeInfo.ValueOf(ArenaUpgrade.StartCharge));

        // Soldiers have the mean level of the heroes beside them, whose squad is always full. The table counts their levels from 1, and the
        // heroes' records from 0.
        int level = heroes.Sum(static hero => hero.level + 1) / SquadRules.Size;
        foreach (Tov_FomationPoint point in points.Where(HasSoldier))
        {
            PlaceSoldier(point, root, level, standing.upgradeInfo);
        }

        bool HasSoldier(Tov_FomationPoint point)
        {
            bool isForSoldiers = point.side == side && !point.startHero;
            return isForSoldiers && point.orderNumber < standing.pvpInfo.soldierCount[point.soldierType];
        }
    }

    private void PlaceSoldier(Tov_FomationPoint point, Node root, int level, Tov_PvpUpgradeInfo[] upgrades)
    {
        SoldierUpData.Param? row = Tov_Data.Instance.GetSoldierUpData(level, point.soldierType);
        Node? unit = row?.UnitId is { } id ? Tov_AssetLoader.Instance.InstantiateFromFile("soldier", $"{id}") : null;
        Tov_Soldier? soldier = unit?.Get<Tov_Soldier>();
        if (row == null || soldier == null)
        {
            Log.Error($"There is no soldier of kind {point.soldierType} and level {level}");
            return;
        }

        string group = DuelSquad.SoldierGroup(point.side);
        soldier.Node.Position = point.Node.Position;
        soldier.Node.LocalScale = new Vector2(point.scale);
        soldier.Node.Parent = root.Find(group);
        soldier.JoinSide(point.side);
        soldier.SetSoldier();
        SetSoldierData(upgrades, new Tov_UserSoldierData { level = level, optionValue = [.. row.value] }, soldier);
        Tov_UnitManager.Instance.AddUnitInGroup(group, soldier.Node);
    }

    // The formation's name and number. Reserved: nothing uses them.

    public string fomationName = "";

    public int fomId;
}
