using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An attack in the guild war. Enemy heroes who fall stay fallen until their ship is repaired.</summary>
[BattleMode(Tov_SceneGameType.War, "WarBattleUI", StartDelay = 1.5f)]
public sealed class Tov_WarBattleScene(Tov_SceneController controller) : DuelScene<Tov_NetGuildWarBattleEnd>(controller)
{
    /// <summary>
    /// The result code for a report that isn't paid. From this client that is one that comes after more than an hour, when the server has counted the battle as
    /// lost.
    /// </summary>
    private const int TooLate = Tov_NetErrorCode.DO_NOT_REWARD;

    /// <summary>The slots of the fallen enemy heroes who have left the field, counted from 1, in the order in which they fell.</summary>
    public List<int> enemyDead = [];

    protected override PlayerSquad OwnSquad => PlayerSquad.War;

    public override Node? Load() => Tov_AssetLoader.Instance.InstantiateFromFile("warmap", "Map_GuildWar");

    /// <param name="invenKey">The unit's inventory key. For an enemy hero it is the hero's id.</param>
    public override void killUnit(Tov_SideLayer side, bool isHero, int invenKey)
    {
        base.killUnit(side, isHero, invenKey);
        if (side == Tov_SideLayer.Enemy && isHero)
        {
            enemyDead.Add(SlotOf(invenKey));
        }
    }

    public override Loss LeavingCosts() =>
        new(Tov_Language.STR("value_leave_war"), new LostThing(Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", "war-ship")));

    public override LostFight Describe(LostFight fight) => fight with
    {
        IsDuel = true,
        Power = Player.guildWarManager.myInfo?.battlePoint ?? 0,
        RivalPower = Player.guildWarManager.battleEnemyInfo?.battlePoint ?? 0,

        // The same ship waits there again. So nobody should hope for better luck, as in the arena, where the next opponent is another one.
        Threat = Player.guildWarManager.battleEnemyInfo is { } enemy ? Math.Max(2, WarTexts.Threat(enemy)) : 0,
        StayDown = sceneController.resultInfo.record.EnemyHeroes - fight.Enemies.Length,
    };

    public override void Leave() => Tov_GameManager.Instance.SetGuildWarMapScene();

    protected override Tov_NetGuildWarBattleEnd MakeReport(bool won)
    {
        // In a duel nobody casts by hand. This tells the guide mission of casts in a raid that the player has left, since that isn't reported.
        BattleMissions.ReportSkills();

        // Whoever fell just before the player gave up still lies on the field.
        IEnumerable<int> lying = Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy, Tov_UnitType.HERO)
            .Where(static hero => hero is { isDead: true, isRevive: false })
            .Select(static hero => SlotOf(hero.unit.id));
        return new()
        {
            data = new() { code = CheckValue(won), star = resultInfo.star, die_slot_list = [.. enemyDead, .. lying] },
            KnownCodes = [TooLate],
        };
    }

    protected override void ShowRefusal(int code, Action leave)
    {
        if (code == TooLate)
        {
            Popups.Message(Tov_Language.STR("value_Guild_war_battle_too_late"))?.closed = leave;
        }
        else
        {
            base.ShowRefusal(code, leave);
        }
    }

    protected override void TakeAnswer(Tov_NetGuildWarBattleEnd report)
    {
        Tov_NetGuildWarBattleEnd.ResultInfo answer = report.resultInfo;
        resultInfo.getScore = answer.add_point;
        resultInfo.getEventCount = answer.event_apply;
        resultInfo.StreakBonus = answer.win_point;
        resultInfo.Streak = answer.hit_cnt;

        // The score counts up from here to the guild's new one, which includes the bonus and what the others have won meanwhile.
        Player.guildWarManager.ourGuild.warScore = answer.total - answer.add_point;
    }

    /// <summary>The slot of an enemy hero, counted from 1.</summary>
    private static int SlotOf(int heroId) => Array.FindIndex(Player.guildWarManager.battleEnemyInfo!.heroData, hero => hero?.heroId == heroId) + 1;
}

/// <summary>The screen around an attack.</summary>
public sealed class Tov_WarBattleUI : DuelUI
{
    protected override string SpeedKey => PreferenceKey.WarSpeed;

    protected override (string Name, string Guild) Opponent =>
        (War.battleEnemyInfo!.name, War.enemyGuild.guildInfo.guildName);

    private static Tov_GuildWarManager War => Tov_UserInfo.Instance.guildWarManager;
}
