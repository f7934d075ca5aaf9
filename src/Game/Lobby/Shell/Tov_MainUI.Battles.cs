using Stagecraft;

namespace Hollin.TovRPG;

// The ways into a battle, and into the shop for what is missing.
public sealed partial class Tov_MainUI
{
    private const float ShopPause = 0.5f;

    /// <summary>A battle is about to begin; no second one starts beside it. Cleared when the server refuses.</summary>
    [State]
    public bool gameStart;

    private bool isShopOpening;

    /// <summary>Starts the chosen stage of the campaign.</summary>
    public void GameStart()
    {
        if (!gameStart && StageEntry.Check())
        {
            gameStart = true;
            Tov_TutorialManager.Instance.StageStarts();
            StartRoutine(Start());
        }

        IEnumerator<Wait> Start()
        {
            Tov_GameManager.Instance.CheckSection();
            yield return Wait.Frame;
            Tov_SoundManager.Play(SoundId.Begin);
            sceneMain?.StartGame();
        }
    }

    /// <param name="matchUser">The search that has found the opponent; null searches first.</param>
    public void PvpStart(Tov_NetPvpMatchUser? matchUser) => StartMode(scene => scene.StartPvpGame(matchUser));

    public void WeekDungeonStart() => StartMode(static scene => scene.StartWeekDungeon());

    public void RaidStart() => StartMode(static scene => scene.StartRaid());

    /// <param name="type">The tower, by its number.</param>
    /// <param name="cash">1 pays with gems.</param>
    public void TowerGameStart(int type, int cash) => StartMode(scene => scene.StartTower(type, cash));

    /// <summary>Tells the player which currency is short.</summary>
    public void ShortagePopup(int type)
    {
        string shortage = Tov_Language.STR("value_Shortage", Tov_Language.STR($"Property_{type}"));
        Popups.Toast(type == (int)Tov_Property.Ticket ? MailRedMarks.TellTickets(shortage) : shortage);
    }

    /// <summary>Opens the shop at a tab. A second press within half a second is ignored.</summary>
    public void ShopMenu(int shopType)
    {
        if (!isShopOpening)
        {
            isShopOpening = true;
            GoOnErrand(Tov_MenuType.Shop, shopType);
            After(ShopPause, () => isShopOpening = false);
        }
    }

    private void StartMode(Action<Tov_SceneMain> start)
    {
        if (gameStart || sceneMain == null)
        {
            return;
        }

        // The server answers the check first, since it is queued first.
        Tov_GameManager.Instance.CheckSection();
        Tov_SoundManager.Play(SoundId.Begin);
        gameStart = true;
        start(sceneMain);
    }
}
