using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The rules of a stage of the campaign. It is won when its boss falls, and lost when no hero of the squad is left.</summary>
[BattleMode(Tov_SceneGameType.Scenario, "ScenarioUI")]
public sealed partial class Tov_ScenarioScene(Tov_SceneController controller) : ReportedBattle<Tov_NetStageEnd>(controller)
{
    /// <summary>The chosen stage, counted from 0 over the whole campaign.</summary>
    public int stageNum;

    /// <summary>Whether the player goes from here to the heroes, instead of back to the map.</summary>
    public bool leavesToHeroes;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Makes the stage's map. If it is missing there is nothing to fight on, but the player can still leave.</summary>
    public override Node? Load()
    {
        stageNum = Player.scenarioManager.CurSelectStage;
        string package = Tov_Data.PackageOfChapter(Player.scenarioManager.CurSelectChapter + 1);
        return Tov_AssetLoader.Instance.InstantiateFromFile(package, Tov_Data.MapOfStage(stageNum + 1));
    }

    /// <summary>Forgets the soldiers whom the player has recruited in the last battle. Reserved: no battle lets the player recruit any.</summary>
    public override void Ready() => Tov_UnitManager.Instance.soldierManager.Init();

    public override void GameStart()
    {
        bGameEnd = false;
        isStory = false;
        SpeedUP(sceneController.AutoSpeed);
        if (!sceneController.activeSFsm.ContainsKey(Squad.Group))
        {
            // Without a squad the fight begins all the same. CheckGameEnd then finds it lost, so the player can leave.
            Log.Error($"{Squad.Group} is not found StartPlay");
            sceneController.bStart = true;
            return;
        }

        isStory = HasStory && storyManager.StoryCheck(stageNum);
        if (isStory)
        {
            Tell(Tov_StageStoryManager.BeforeFight);
        }
        else
        {
            GameStartBegine();
        }
    }

    /// <summary>Begins the fight itself, after the story if there is one.</summary>
    public void GameStartBegine()
    {
        Tov_ItemManager.Instance.SetEnable(true);

        // The first step of this event brings the squad onto the field.
        Tov_EventManager.Instance.EventExcute(Tov_EventManager.SquadEvent, targetName: null, param: 0);
        if (sceneController.ScenarioUI is { } ui)
        {
            sceneController.StartRoutine(ui.ReadyGo());
        }
    }

    /// <summary>
    /// Ends the fight if the squad has no hero left, and brings the boss when few enemies are left. The boss's death ends the fight by itself.
    /// </summary>
    public override void CheckGameEnd()
    {
        // With "total" soldiers would count too, but they can't go on without a hero.
        sceneController.CheckEnemyWin(total: false);
        Tov_EventManager.Instance.CheckEvent(Tov_EventManager.BossEvent);

        // A map that couldn't make its boss is won when no enemy is left, soldiers included.
        sceneController.CheckPlayerWin(total: true);
    }

    public override void GameEnd(Tov_ResultInfo resultInfo, bool clear)
    {
        // The fight may have run at the fast speed.
        sceneController.Stage.Clock.Scale = 1;
        bGameEnd = true;
        Tov_HeroSlotManager squad = Player.scenarioHeroSlot;
        Tov_ItemManager items = Tov_ItemManager.Instance;
        IEnumerable<Tov_HeroSlotInfo> slots = Enumerable.Range(0, squad.OpenSlotCount).Select(squad.SelectSquadSlotInfo);
        resultInfo.heros = [.. slots.Select(static slot => slot.invenKey)];
        resultInfo.inGameGold = items.dropGold;

        // Each fallen hero costs a star, but a victory has at least one.
        resultInfo.star = Math.Clamp(Tov_Data.StarsInStage - resultInfo.heroDead, clear ? 1 : 0, Tov_Data.StarsInStage);
        resultInfo.getItems = items.getItems;
        base.GameEnd(resultInfo, clear);
    }

    /// <summary>If the program ends during the battle, the next login gives its price back, if it comes within a day.</summary>
    public override bool IsOwed => true;

    public override Loss? LeavingCosts()
    {
        int tickets = Tov_Data.Instance.GetScenarioData(Player.scenarioManager.CurSelectChapter, stageNum)?.ticket ?? 0;
        return tickets > 0
            ? new(Tov_Language.STR("value_leave_tickets", Format.Number(tickets)), LostThing.Of(Tov_Property.Ticket, tickets))
            : null;
    }

    public override LostFight Describe(LostFight fight) => fight with
    {
        Power = SquadRules.Power(PlayerSquad.Campaign(Player.scenarioSquad).Heroes),
        RivalPower = Tov_Data.Instance.GetScenarioData(Player.scenarioManager.CurSelectChapter, stageNum)?.power ?? 0,
    };

    /// <summary>Skips the story, for a player who wants to close the game: the battle is reported only after it.</summary>
    public override void HurryReport()
    {
        if (IsTellingStory)
        {
            storyManager.SkipPart();
        }
    }

    public override void Leave()
    {
        // A stage that repeats itself can darken the screen to save power. That ends with it.
        sceneController.Stage.Preferences.Set(PreferenceKey.PowerSaver, 0);
        if (leavesToHeroes)
        {
            Tov_GameManager.Instance.SetMainScene((int)Tov_MenuType.Hero);
        }
        else
        {
            Tov_GameManager.Instance.SetWorldScene((int)Tov_MenuType.ScenarioMap);
        }
    }
}
