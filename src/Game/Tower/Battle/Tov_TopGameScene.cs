using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The rules of a fight for a floor: five against five, until one side has no hero left. If both fall together, the player has lost.
/// </summary>
[BattleMode(Tov_SceneGameType.Top, "TopUI")]
public sealed class Tov_TopGameScene(Tov_SceneController controller) : ReportedBattle<Tov_NetTopGameEnd>(controller)
{
    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    private static Tov_TopManager Towers => Tov_UserInfo.Instance.topManager;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    private Preferences Preferences => sceneController.Stage.Preferences;

    public override Node? Load()
    {
        int index = Towers.playFloor - 1;
        if (Tov_MapData.Instance.GetMapData(Towers.SelectTowerType, index) is not { } row)
        {
            return null;
        }

        Node? map = Tov_AssetLoader.Instance.InstantiateFromFile(row.bundle, row.map);
        map?.Get<Tov_Map>()?.SetMapData(row.data, index);
        return map;
    }

    /// <summary>Keeps the view between the left and the right side of the map.</summary>
    public override void Init() => sceneController.camControl?.fixedHorizental = true;

    /// <summary>Puts both sides in play.</summary>
    public override void Ready()
    {
        Units.SetActiveUnit(Squad.Group);
        Units.SetActiveUnit(Squad.EnemyGroup);
    }

    public override void GameStart()
    {
        bool bothMarch = sceneController.March(Squad.Group) && sceneController.March(Squad.EnemyGroup);
        if (!bothMarch)
        {
            // The log says which side has nobody on the field.
            return;
        }

        // The camera follows the squad from now on.
        Units.focusEnable = true;
        sceneController.bStart = true;
        SpeedUP(Preferences.GetInt(PreferenceKey.TowerSpeed) == 1);
        PauseForGuide();
    }

    public override void CheckGameEnd()
    {
        // The enemy comes first, so that the player loses if both sides fall together.
        sceneController.CheckEnemyWin(total: false);
        sceneController.CheckPlayerWin(total: false);
    }

    public override void GameEnd(Tov_ResultInfo resultInfo, bool clear)
    {
        // Once the fight counts as over, its speed can't be changed any more.
        SpeedUP(false);
        bGameEnd = true;
        resultInfo.heros = [.. Towers.Squad.Heroes.Select(static hero => hero?.heroId ?? 0)];
        base.GameEnd(resultInfo, clear);
    }

    public override bool Admits(Tov_InvenHeroData hero) => Towers.IsNormalTower || hero.element == Towers.Element;

    public override LostFight Describe(LostFight fight) => fight with
    {
        Power = SquadRules.Power(Towers.Squad.Heroes),
        RivalPower = Towers.PlayFloorData()?.floorData.power ?? 0,
    };

    /// <summary>If the program ends during the fight, the next login gives its price back, if it comes within a day.</summary>
    public override bool IsOwed => true;

    public override Loss LeavingCosts()
    {
        int gems = Towers.gemsPaid;
        if (gems > 0)
        {
            return new(Tov_Language.STR("value_leave_gems", Format.Number(gems)), LostThing.Of(Tov_Property.Gem, gems));
        }

        // A play is no item, so it is shown by the tower's picture.
        var onePlay = new LostThing(Tov_AssetLoader.Instance.GetSpriteFromFile("interface", "menu/tower"), "1");
        return new(Tov_Language.STR("value_leave_play"), onePlay);
    }

    public override void Leave() => Tov_GameManager.Instance.SetWorldScene((int)Tov_MenuType.Top);

    protected override Tov_NetTopGameEnd MakeReport(bool won)
    {
        MissionEvent floorWon = MissionEvent.TowerFloor + Towers.SelectTowerType;

        // These missions ask for a certain floor, so its number stands where others have a count. The lap marks them, though the server doesn't read it.
        IEnumerable<Mission> floorMissions = won ? BattleMissions.Counting(floorWon, count: Towers.playFloor, lap: 1) : [];
        return new()
        {
            data = new()
            {
                code = CheckValue(won), // proves a victory
                type = Towers.Element,
                star = won ? 1 : 0,
                mission = [.. floorMissions, .. BattleMissions.TakeCounters()],
            },
        };
    }

    protected override void TakeAnswer(Tov_NetTopGameEnd report)
    {
        Dictionary<int, int> items = [];
        resultInfo.getItems = items;
        foreach (RewardData reward in report.resultInfo.reward_list)
        {
            items[reward.type] = items.GetValueOrDefault(reward.type) + reward.cnt;
        }

        items.Remove((int)Tov_Property.GoldCoin, out resultInfo.getGold);
        items.Remove((int)Tov_Property.GuildPoint, out resultInfo.getGuildPoint);
        Missions.MissionClearResult(report.resultInfo.mission);

        // The guide mission counts the normal tower only. The server has counted the fight already, so this just asks how far the mission is.
        if (Towers.IsNormalTower)
        {
            Missions.CountForGuide(MissionEvent.TowerFought);
        }
    }

    // A guide can let a single fight begin paused, and speak before it goes on. No guide does so.

    /// <summary>The values of <see cref="PreferenceKey.TowerPause"/>: the next fight is to begin paused, and it has done so.</summary>
    private const int Wanted = 1, Done = 2;

    private void PauseForGuide()
    {
        if (Preferences.GetInt(PreferenceKey.TowerPause) == Wanted)
        {
            sceneController.Pause(true);
            Preferences.Set(PreferenceKey.TowerPause, Done);
        }
    }

    /// <summary>Lets the fight go on when the guide has spoken. Reserved: nothing calls it.</summary>
    public void StoryEnd()
    {
        sceneController.Pause(false);
        Units.focusEnable = true;
        sceneController.bStart = true;
    }
}
