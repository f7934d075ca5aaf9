using Stagecraft;

namespace Hollin.TovRPG;

// The ways into a battle, and into the shop for what is missing.
public sealed partial class Tov_MainUI
{
    /// <summary>The seconds after a press on a way to the shop in which another one is ignored.</summary>
    private const float ShopPause = 0.5f;

    /// <summary>Whether a battle is about to begin, so that no second one starts beside it. It is false again when the server has refused.</summary>
    [State]
    public bool gameStart;

    /// <summary>Whether the shop was opened just now, so that another press is ignored.</summary>
    private bool isShopOpening;

    /// <summary>Starts the chosen stage of the campaign.</summary>
    public void GameStart()
    {
        if (gameStart || sceneMain is not { } scene || !StageEntry.Check())
        {
            return;
        }

        gameStart = true;
        Tov_TutorialManager.Instance.StageStarts();
        StartRoutine(Start());

        IEnumerator<Wait> Start()
        {
            // Asks whether this login still holds, as StartMode does. The frame only keeps the sound of the start apart from that of the press.
            Tov_GameManager.Instance.CheckSection();
            yield return Wait.Frame;
            Tov_SoundManager.Play(SoundId.Begin);
            scene.StartGame();
        }
    }

    /// <summary>Starts a match of the arena.</summary>
    /// <param name="matchUser">The search that has found the opponent, or null to search first. The arena's page always gives null.</param>
    public void PvpStart(Tov_NetPvpMatchUser? matchUser) => StartMode(scene => scene.StartPvpGame(matchUser));

    public void WeekDungeonStart() => StartMode(static scene => scene.StartWeekDungeon());

    public void RaidStart() => StartMode(static scene => scene.StartRaid());

    /// <summary>Starts the next floor of a tower.</summary>
    /// <param name="type">The tower's <see cref="Tov_TopManager.Element"/>, by which requests name it.</param>
    /// <param name="cash">1 to pay with gems, 0 to pay with a ticket.</param>
    public void TowerGameStart(int type, int cash) => StartMode(scene => scene.StartTower(type, cash));

    /// <summary>
    /// Tells the player with a toast that there is too little of a currency. <see cref="Popups.Shortage"/> opens a popup that leads to the shop.
    /// </summary>
    /// <param name="type">The currency, a <see cref="Tov_Property"/>.</param>
    public void ShortagePopup(int type)
    {
        string shortage = Tov_Language.STR("value_Shortage", Tov_Language.STR($"Property_{type}"));
        if (type == (int)Tov_Property.Ticket)
        {
            // A popup may hide the clock of the next ticket, so the toast says how often one comes.
            shortage = WaitingMail.TellTickets($"{shortage} {Tov_Language.STR("value_next_ticket")}");
        }

        Popups.Toast(shortage);
    }

    /// <summary>Opens the shop. A second press right after the first is ignored.</summary>
    /// <param name="shopType">The tab, a <see cref="Tov_ShopType"/>.</param>
    public void ShopMenu(int shopType)
    {
        if (!isShopOpening)
        {
            isShopOpening = true;
            GoOnErrand(Tov_MenuType.Shop, shopType);
            After(ShopPause, () => isShopOpening = false);
        }
    }

    /// <summary>Asks for a battle of any mode but the campaign, unless one is about to begin.</summary>
    private void StartMode(Action<Tov_SceneMain> start)
    {
        if (gameStart || sceneMain == null)
        {
            return;
        }

        // Asks whether this login still holds. It is queued first, so the player hears of a newer login before the battle begins.
        Tov_GameManager.Instance.CheckSection();
        Tov_SoundManager.Play(SoundId.Begin);
        gameStart = true;
        start(sceneMain);
    }
}
