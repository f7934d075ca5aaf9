namespace Hollin.TovRPG;

/// <summary>What is known of a fight that the player has lost. <see cref="DefeatAdvice"/> finds in it what has decided.</summary>
public sealed record LostFight
{
    /// <summary>Whether another player's squad has won. In a duel all heroes cast by themselves.</summary>
    public bool IsDuel { get; init; }

    /// <summary>The id of the boss, or 0.</summary>
    public int Boss { get; init; }

    /// <summary>The player's strongest hero outside the squad who can stun or silence others, or 0.</summary>
    public int Hinderer { get; init; }

    /// <summary>The part of its health that the boss or, without one, the whole other side has left. In a raid, which nobody wins, it is null.</summary>
    public float? Left { get; init; }

    /// <summary>The ids of the player's heroes by slot. 0 is an empty one.</summary>
    public int[] Squad { get; init; } = [];

    /// <summary>The number of empty slots that the player could have filled.</summary>
    public int Room { get; init; }

    /// <summary>The levels of the player's heroes, counted from 0, by the heroes' ids.</summary>
    public IReadOnlyDictionary<int, int> Levels { get; init; } = new Dictionary<int, int>();

    /// <summary>The ids of the enemy's heroes who are left.</summary>
    public int[] Enemies { get; init; } = [];

    /// <summary>
    /// The power of both squads, at sea with all that helps the ships. Where the rival isn't another player, its power is that of the squads for which the
    /// fight is made. In a raid both are 0.
    /// </summary>
    public int Power { get; init; }

    /// <inheritdoc cref="Power"/>
    public int RivalPower { get; init; }

    /// <summary>
    /// The power of the strongest squad that the player could have chosen. It is counted in the campaign, the arena and the war, where every hero may fight.
    /// Elsewhere it is 0.
    /// </summary>
    public int BestPower { get; init; }

    /// <summary>The enemy's skill that did most damage to the squad, and its part of the damage.</summary>
    public (FightRecord.Cause? Skill, float Part) Worst { get; init; }

    /// <summary>The enemy's skill that stunned, silenced or blinded the squad for the longest time, and the seconds of all heroes together.</summary>
    public (FightRecord.Cause? Skill, float Seconds) Hindering { get; init; }

    /// <summary>The enemy who has healed the others most, and how much that was, as a part of the health of the boss or of the whole side.</summary>
    public (int Hero, float Part) Healer { get; init; }

    /// <summary>The heroes who fell with a skill that the player hadn't used.</summary>
    public int UnusedSkills { get; init; }

    /// <summary>The enemy's heroes who have fallen and stay down in the next attack, as in the guild war.</summary>
    public int StayDown { get; init; }

    /// <summary>The arena's upgrade that helps most, if the player has enough fame for it now.</summary>
    public string? Upgrade { get; init; }

    /// <summary>The fight that has just ended.</summary>
    /// <param name="record">What was counted in it.</param>
    /// <param name="squad">The ids of the player's heroes by slot. 0 is an empty one.</param>
    public static LostFight Of(FightRecord record, int[] squad)
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        Tov_SceneGameType mode = Tov_SceneController.Instance.sceneGameType;
        bool isWar = mode == Tov_SceneGameType.War, isArena = mode == Tov_SceneGameType.PVP;
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Tov_Soldier_Hero? boss = units.GetBossUnit();
        float full = boss?.MaxHp() ?? record.EnemyHealth;
        float left = boss?.status.health ?? units.GetTotalCurHP(Tov_SideLayer.Enemy);
        int[] enemies = [.. units.GetUnits(Tov_SideLayer.Enemy, Tov_UnitType.HERO).Where(static hero => !hero.isDead).Select(static hero => hero.unit.id)];
        (int healer, float healed) = record.Healer;
        (int power, int rivalPower) = Powers(mode, player);
        bool isOpenToAll = isWar || mode == Tov_SceneGameType.Scenario || (isArena && !player.PvpManager.IsLimitBattle);
        return new()
        {
            IsDuel = isWar || isArena,
            Boss = boss?.unit.id ?? 0,
            Left = mode == Tov_SceneGameType.Raid ? null : Math.Clamp(left / Math.Max(1, full), 0, 1),
            Squad = squad,
            Hinderer = player.heroInven.GetItems()
                .Where(hero => !squad.Contains(hero.heroId) && Hinders(hero.heroId))
                .MaxBy(static hero => hero.battlePoint)?.heroId ?? 0,
            Room = EmptyPlaces.Fillable(squad),
            Levels = record.Levels,
            Enemies = enemies,
            Power = power,
            RivalPower = rivalPower,
            BestPower = isOpenToAll ? EmptyPlaces.BestPower() : 0,
            Worst = record.Worst,
            Hindering = record.Hindering,
            Healer = (healer, healed / Math.Max(1, full)),
            UnusedSkills = record.UnusedSkills,
            StayDown = isWar ? record.EnemyHeroes - enemies.Length : 0,
            Upgrade = isArena && !player.PvpManager.IsLimitBattle ? EarlySkills(player.PvpManager) : null,
        };
    }

    /// <summary>Gives <see cref="Power"/> and <see cref="RivalPower"/>.</summary>
    private static (int Ours, int Theirs) Powers(Tov_SceneGameType mode, Tov_UserInfo player)
    {
        Tov_Data data = Tov_Data.Instance;
        Tov_ScenarioManager campaign = player.scenarioManager;
        Tov_WeekDungeonManager dungeon = player.weekDungeonManager;
        return mode switch
        {
            Tov_SceneGameType.War => (player.guildWarManager.myInfo?.battlePoint ?? 0, player.guildWarManager.battleEnemyInfo?.battlePoint ?? 0),
            Tov_SceneGameType.PVP => (Of(PlayerSquad.Arena), player.PvpManager.matchPlayer?.powerScore ?? 0),
            Tov_SceneGameType.Scenario =>
                (Of(PlayerSquad.Campaign(player.scenarioSquad)), data.GetScenarioData(campaign.CurSelectChapter, campaign.CurSelectStage)?.power ?? 0),
            Tov_SceneGameType.Week => (Of(PlayerSquad.WeekDungeon), data.GetWeekDungeonInfoData(dungeon.dungeonId)?.power[dungeon.difficulty] ?? 0),
            Tov_SceneGameType.Top => (Of(player.topManager.Squad), player.topManager.PlayFloorData()?.floorData.power ?? 0),
            _ => (0, 0),
        };

        static int Of(PlayerSquad squad) => SquadRules.Power(squad.Heroes);
    }

    private static bool Hinders(int hero) =>
        Tov_Data.Instance.GetHeroSkillParam(hero) is { } skills && Tov_Data.Instance.GetActiveSkillParam(skills.activeSkill) is { hinders: true };

    /// <summary>The name of the upgrade that lets the squad cast earlier, if the player can buy a level. In a duel none weighs more.</summary>
    private static string? EarlySkills(Tov_PvpManager arena)
    {
        Tov_PvpUpgradeInfo upgrade = arena.upgradeInfo[(int)ArenaUpgrade.StartCharge - 1];
        return upgrade.NextPrice <= arena.fame ? Tov_Language.STR_Data(upgrade.Row.name) : null;
    }
}
