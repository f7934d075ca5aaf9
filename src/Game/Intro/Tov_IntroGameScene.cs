namespace Hollin.TovRPG;

/// <summary>The rules of the first battle. Its script decides when it is over, and nothing of it is reported to the server.</summary>
[BattleMode(Tov_SceneGameType.Intro, screen: null)]
public sealed class Tov_IntroGameScene(Tov_SceneController controller) : Tov_GameScene(controller)
{
    /// <summary>The score and the stars of the result, whatever has happened. Reserved: no screen shows them.</summary>
    private const int Score = 99999, Stars = 3;

    public override void Ready() => Array.ForEach([Squad.Group, Squad.EnemyGroup], Tov_UnitManager.Instance.SetActiveUnit);

    public override void GameStart()
    {
        // With this the battle counts as running.
        sceneController.bStart = true;
        Tov_ItemManager.Instance.SetEnable(true);
        Tov_UnitManager.Instance.focusEnable = true;

        // Without a squad on the field there would be nobody to fight, so the enemies would stay.
        if (sceneController.March(Squad.Group))
        {
            sceneController.March(Squad.EnemyGroup);
        }
    }

    /// <summary>Brings the boss of a map that has such an event. On the present one the boss stands from the start.</summary>
    public override void CheckGameEnd() => Tov_EventManager.Instance.CheckEvent(Tov_EventManager.BossEvent);

    /// <summary>Fills in the result, which nothing reads, and lets the script say its last lines.</summary>
    public override void GameEnd(Tov_ResultInfo resultInfo, bool clear)
    {
        Tov_ItemManager items = Tov_ItemManager.Instance;
        resultInfo.clear = clear;
        if (sceneController.sceneMap?.startFomation?.Get<Tov_IntroFormaiton>() is { } formation)
        {
            resultInfo.heros = [.. formation.heroSlot.slotInfos.Select(static slot => slot.invenKey)];
        }

        resultInfo.star = Stars;
        resultInfo.getScore = Score;
        resultInfo.getExp = resultInfo.getHeroExp = 0;
        resultInfo.inGameGold = items.gainGold;
        resultInfo.getItems = items.getItems;
        Tov_IntroSceneController.Instance.introScene.GameEnd();
    }
}
