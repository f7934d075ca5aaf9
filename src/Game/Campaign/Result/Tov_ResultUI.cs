using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The victory: gains at once, then the heroes, the stars, their experience, and what a first victory brings.</summary>
public sealed partial class Tov_ResultUI : Component
{
    // The elixir has a line of its own, and guild coins are listed like an item.
    private const int Elixir = (int)Tov_Property.Upgrade_1;
    private const int GuildCoins = (int)Tov_Property.GuildPoint;

    public Tov_ResultStarEvent starEvent;
    public Text stageNum;
    public Text getGold;
    public Text level;
    public Text getExp;

    /// <summary>Experience within the level before the battle, and after it.</summary>
    public Picture curExpGauge;

    public Picture getExpGauge;
    public Text ticket;

    /// <summary>The items that the battle brought.</summary>
    public CellList itemObjects;

    public Text getElixir;

    /// <summary>One for each hero.</summary>
    public Node[] levelUpEffect = [];

    public Node firstReward;
    public Node? btnBack;
    public Node? btnRestart;
    public Node btnNext;

    /// <summary>Plays the stage once more, and names the price.</summary>
    public PriceButton again;

    /// <summary>Tells that the stage is about to start again by itself.</summary>
    public Node repeats;

    [State]
    public Tov_ResultHeroUI? resultBackUI;

    [State]
    public Tov_ResultInfo resultInfo = new();

    public Node getItem => itemObjects.Model;

    /// <summary>The sequence is over: the buttons work.</summary>
    [State]
    public bool buttonEnable;

    /// <summary>Tickets that the stage costs.</summary>
    [State]
    public int scenarioTicket;

    [State]
    public bool introResult;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    public void SetResult(Tov_ResultInfo info, bool intro)
    {
        Tov_SoundManager.Play(SoundId.PanelWon);
        buttonEnable = false;
        ShowButtons(false);
        firstReward.SetActive(false);
        repeats.SetActive(false);
        resultInfo = info;
        introResult = intro;

        // The heroes take their bow on this screen.
        Tov_UnitManager.Instance.playerUnits?.SetActive(false);
        getGold.Value = Format.Gain(info.getGold - info.inGameGold);
        getElixir.Value = Format.Gain(info.getItems?.GetValueOrDefault(Elixir) ?? 0);
        resultBackUI = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "ResultHeroUI")?.Get<Tov_ResultHeroUI>();
        if (!intro)
        {
            ShowLevel(info);
            Tov_ScenarioManager campaign = Player.scenarioManager;
            stageNum.Value = Tov_Language.STR("Text_stage", $"{campaign.CurSelectStage + 1}");
            scenarioTicket = campaign.SelectedTickets;
            again.Show(Tov_Property.Ticket, scenarioTicket);
            again.WhenShort = GameRestart;
            ticket.Value = Format.Fraction(Player.ticket, Player.maxTicket);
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

    /// <summary>The player takes over the new level and experience, which the lobby would only show later.</summary>
    private void ShowLevel(Tov_ResultInfo info)
    {
        Tov_Data data = Tov_Data.Instance;
        int before = Player.level;
        double begin = before >= 1 ? data.GetUserLevelData(before - 1)?.totalexp ?? 0 : 0;
        double end = data.GetUserLevelData(before)?.totalexp ?? double.PositiveInfinity;
        float span = Math.Max(1, data.GetUserLevelData(before)?.exp ?? 1);
        bool rises = info.userExp >= end && info.userLevel < data.GetUserLevelData().Length;
        curExpGauge.Node.SetActive(!rises);
        curExpGauge.Fill = (float)Math.Truncate(Player.exp - begin) / span;
        getExpGauge.Fill = rises
            ? (float)(info.userExp - end) / Math.Max(1, data.GetUserLevelData(before + 1)?.exp ?? 1)
            : (float)(info.userExp - begin) / span;
        if (rises)
        {
            Stage.Preferences.Set(PreferenceKey.LevelGained, 1);
        }

        Player.level = Math.Max(0, info.userLevel - 1);
        Player.exp = info.userExp;
        level.Value = info.userLevel.ToString(CultureInfo.InvariantCulture);
        getExp.Value = Format.Gain(info.getExp);
    }

    private void ShowItems(Tov_ResultInfo info)
    {
        List<(int Id, int Count)> items = [.. (info.getItems ?? []).Where(static item => item.Key != Elixir).Select(static item => (item.Key, item.Value))];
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
