using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen after a victory. It shows the gains at once, and then the heroes, the stars, the heroes' experience and the first reward.</summary>
public sealed partial class Tov_ResultUI : Component
{
    /// <summary>The elixir, which has a line of its own and isn't listed with the items, and the guild coins, which are listed with them.</summary>
    private const int Elixir = (int)Tov_Property.Upgrade_1, GuildCoins = (int)Tov_Property.GuildPoint;

    public Tov_ResultStarEvent starEvent;

    /// <summary>Tells what brings all stars. Its plate shows only if one is missing.</summary>
    public Text starHint;
    public Text stageNum;
    public Text getGold;

    /// <summary>The gold that was picked up in the battle. The other line has only the stage's reward.</summary>
    public Text foundGold;

    public Text level;
    public Text getExp;

    /// <summary>The gauges of the player's experience within the level, before the battle and after it.</summary>
    public Picture curExpGauge, getExpGauge;

    public Text ticket;

    /// <summary>The items that the battle has brought.</summary>
    public CellList itemObjects;

    public Text getElixir;

    /// <summary>The effects that celebrate a hero's new level, by place.</summary>
    public Node[] levelUpEffect = [];

    /// <summary>Shows what a first victory brings. It has a <see cref="Tov_ScenarioFirstReward"/>.</summary>
    public Node firstReward;

    /// <summary>The buttons, which show when everything else has been shown. The first one is reserved: the template has only the other two.</summary>
    public Node? btnBack, btnRestart;
    public Node btnNext;

    /// <summary>The price on the button that plays the stage once more.</summary>
    public PriceButton again;

    /// <summary>The sign that the stage is about to start again by itself.</summary>
    public Node repeats;

    /// <summary>The heroes behind this screen.</summary>
    [State]
    public Tov_ResultHeroUI? resultBackUI;

    [State]
    public Tov_ResultInfo resultInfo = new();

    /// <summary>The model of an item in the list. Reserved: nothing uses it.</summary>
    public Node getItem => itemObjects.Model;

    /// <summary>Whether everything has been shown, so that the buttons work.</summary>
    [State]
    public bool buttonEnable;

    /// <summary>The number of tickets that the stage costs.</summary>
    [State]
    public int scenarioTicket;

    /// <summary>
    /// Whether the battle belonged to the opening. Then the player has no level and no stage yet. Reserved: the opening has a result of its own.
    /// </summary>
    [State]
    public bool introResult;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    /// <summary>Shows what a victory has brought.</summary>
    /// <param name="info">The result.</param>
    /// <param name="intro">Whether it was the battle of the opening.</param>
    public void SetResult(Tov_ResultInfo info, bool intro)
    {
        Tov_SoundManager.Play(SoundId.PanelWon);
        resultInfo = info;
        introResult = intro;
        HideWhatComesLater();

        resultBackUI = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "ResultHeroUI")?.Get<Tov_ResultHeroUI>();

        // The gold that was dropped in the battle has a line of its own.
        getGold.Value = Format.Gain(info.getGold - info.inGameGold);
        foundGold.Value = Format.Gain(info.inGameGold);
        getElixir.Value = Format.Gain(info.getItems?.GetValueOrDefault(Elixir) ?? 0);
        if (!intro)
        {
            // The first one still needs the level from before the battle.
            ShowLevel(info);
            StoreLevel(info);
            ShowStage();
            ShowItems(info);
        }

        StartRoutine(StarStart());
    }

    public void Reset()
    {
        resultBackUI?.Reset();
        Node.SetActive(false);
        itemObjects.Clear();
    }

    /// <summary>Lets the back key close a message that lies over the result. Where none does, the key presses <see cref="btnNext"/>.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Input.Back)
        {
            Tov_MessageManager.Instance.BackKey();
        }
    }

    /// <summary>Hides what the sequence shows one after the other.</summary>
    private void HideWhatComesLater()
    {
        buttonEnable = false;
        ShowButtons(false);
        firstReward.SetActive(false);
        starHint.Node.Parent!.SetActive(false);
        repeats.SetActive(false);
    }

    /// <summary>Shows the stage, and what it costs to play it again.</summary>
    private void ShowStage()
    {
        Tov_ScenarioManager campaign = Player.scenarioManager;
        stageNum.Value = Tov_Language.STR("Text_stage", $"{campaign.CurSelectStage + 1}");
        scenarioTicket = campaign.SelectedTickets;
        ShowTickets();
        if (Tov_Network.Instance.netEnable)
        {
            RequestTickets();
        }

        // Without tickets the restart itself tells the player where to find some.
        again.WhenShort = GameRestart;
    }

    private void ShowTickets()
    {
        ticket.Value = Format.Fraction(Player.ticket, Player.maxTicket);
        again.Show(Tov_Property.Ticket, scenarioTicket);
    }

    /// <summary>Asks for the tickets that have come back during the battle. After each answer it asks again when the next one is due.</summary>
    private void RequestTickets() => this.Ask(
        new Tov_NetTicketCheck(),
        apply: Tov_SceneMain.TicketChectResult,
        show: _ =>
        {
            ShowTickets();
            if (Player.ticket < Player.maxTicket)
            {
                TimeSpan untilNext = Player.lastTicketTime + Tov_Data.TicketInterval - Tov_GameManager.Instance.serverTime;

                // The answer's times have whole seconds, so the ticket may come a second later.
                After((float)untilNext.TotalSeconds + 1, RequestTickets);
            }
        },
        busy: false,
        quiet: true);

    /// <summary>The player's level after the battle. It counts from 0 like the table's rows, and that of the result from 1.</summary>
    private static int LevelAfter(Tov_ResultInfo info) => Math.Max(0, info.userLevel - 1);

    /// <summary>Shows how the player's level and experience change.</summary>
    private void ShowLevel(Tov_ResultInfo info)
    {
        int before = Player.level;
        int after = LevelAfter(info);
        bool rises = after > before;

        // After a rise only the other gauge shows, with what the player has within the new level.
        curExpGauge.Node.SetActive(!rises);
        curExpGauge.Fill = PartOfLevel(before, Player.exp);
        getExpGauge.Fill = PartOfLevel(after, info.userExp);
        level.Value = info.userLevel.ToString(CultureInfo.InvariantCulture);
        getExp.Value = Format.Gain(info.getExp);
    }

    /// <summary>
    /// Stores the player's new level and experience, and the number of tickets that the level allows. That number otherwise comes only with the next visit of
    /// the lobby.
    /// </summary>
    private void StoreLevel(Tov_ResultInfo info)
    {
        int after = LevelAfter(info);
        if (after > Player.level)
        {
            Stage.Preferences.Set(PreferenceKey.LevelGained, 1);
        }

        Player.level = after;
        Player.exp = info.userExp;
        Player.maxTicket = Tov_Data.Instance.GetUserLevelData(after)?.maxticket ?? Player.maxTicket;
    }

    /// <summary>How far a player with the given experience has come within a level, from 0 to 1. Levels count from 0.</summary>
    private static float PartOfLevel(int level, long experience)
    {
        Tov_Data data = Tov_Data.Instance;
        double begin = data.GetUserLevelData(level - 1)?.totalexp ?? 0;
        int length = data.GetUserLevelData(level)?.exp ?? 1;
        return (float)(experience - begin) / Math.Max(1, length);
    }

    /// <summary>Lists the items that the battle has brought, and the guild coins as if they were one.</summary>
    private void ShowItems(Tov_ResultInfo info)
    {
        IEnumerable<KeyValuePair<int, int>> gained = (info.getItems ?? []).Where(static item => item.Key != Elixir);
        List<(int Id, int Count)> items = [.. gained.Select(static item => (item.Key, item.Value))];
        if (info.getGuildPoint > 0)
        {
            items.Add((GuildCoins, info.getGuildPoint));
        }

        itemObjects.Show(items, static (Tov_ResultGetItem cell, (int Id, int Count) item) => cell.SetItem(item.Id, item.Count));
    }

    private void ShowButtons(bool on)
    {
        btnBack?.SetActive(on);
        btnRestart?.SetActive(on);
        btnNext.SetActive(on);
    }
}
