using Stagecraft;

namespace Hollin.TovRPG;

// The player chooses a day, one of its dungeons and a difficulty, and the menu shows what waits there.
public sealed partial class Tov_WeekDungeonUI
{
    public TabGroup days;

    /// <summary>The label that is put on today's tab.</summary>
    public Node todayMark;

    public Tov_WDGamePanel[] gamePanels = [];

    /// <summary>A picture that takes the room of the last two panels on days that don't need them.</summary>
    public Node filler;

    public Tov_WD_DifficutyButton[] difficutyButtons = [];
    public HeroFigure bossObject;

    /// <summary>The boss's name, and the line that says what the boss resists.</summary>
    public Text bossName, registName;

    /// <summary>Says for which power the chosen difficulty is made.</summary>
    public Text powerNeeded;

    /// <summary>The dungeon's reward, and the day's bonus.</summary>
    public RewardCell reward, bonus;

    public Text useTicket;

    /// <summary>The start button, which shows on today's tab, and the text that takes its place on the others.</summary>
    public Node startButton;

    public Text infoText;

    /// <summary>The chosen day, counted from 1, and its row of the table.</summary>
    [State]
    public int selectWeek = 1;

    [State]
    public WeekDungeonData.Param weekDungeonData;

    /// <summary>The id of the chosen dungeon, and its row of the table.</summary>
    [State]
    public int selectGame;

    [State]
    public WeekDungeonInfo.Param weekDungeonInfo;

    /// <summary>The chosen difficulty, counted from 0.</summary>
    [State]
    public int difficulty;

    /// <summary>Fills the tabs and the buttons, and chooses today's first dungeon at its easiest.</summary>
    private void ShowToday()
    {
        foreach ((int i, Tab tab) in days.Tabs.Index())
        {
            tab.label!.Value = Tov_Language.STR($"value_week_{i}");
        }

        foreach ((int i, Tov_WD_DifficutyButton button) in difficutyButtons.Index())
        {
            button.SetButton(i);
            button.actionSelect = SelectDifficultyButton;
        }

        todayMark.SetParent(days.Tabs[curWeek - 1].Node, keepWorld: false);

        // The first call only shows the tab as chosen.
        days.Select(curWeek - 1);
        OnChangeWeekTap(curWeek - 1);
        SelectDifficultyButton(0);
    }

    /// <summary>Chooses the dungeon and the difficulty that were fought last, if that was today. The preferences know it even after a restart.</summary>
    private void ShowLastFight()
    {
        int dungeon = Stage.Preferences.GetInt(PreferenceKey.DungeonId);
        int place = Array.FindIndex(gamePanels, panel => panel.Node.ActiveSelf && panel.dungeonId == dungeon);
        if (Stage.Preferences.GetInt(PreferenceKey.DungeonDay) == DayNumber && place >= 0)
        {
            SelectGamePanel(place);
            SelectDifficultyButton(Stage.Preferences.GetInt(PreferenceKey.DungeonDifficulty));
        }
    }

    /// <summary>Shows the dungeons of a day.</summary>
    /// <param name="index">The day, counted from 0.</param>
    public void OnChangeWeekTap(int index)
    {
        selectWeek = index + 1;
        bool isToday = selectWeek == curWeek;
        startButton.SetActive(isToday);
        infoText.Node.SetActive(!isToday);
        infoText.Value = ClosedUntil(selectWeek);
        SetGamePanel();
    }

    /// <summary>Lists the dungeons of the day in view and chooses the first.</summary>
    private void SetGamePanel()
    {
        weekDungeonData = Tov_Data.Instance.GetWeekDungeonData(selectWeek)!;
        foreach ((int i, Tov_WDGamePanel panel) in gamePanels.Index())
        {
            int id = weekDungeonData.dungeonId.ElementAtOrDefault(i);
            panel.Node.SetActive(id > 0);
            if (id > 0)
            {
                panel.SetPanel(Tov_Data.Instance.GetWeekDungeonInfoData(id)!);
                panel.index = i;
                panel.actionSelect = SelectGamePanel;
            }
        }

        bool needsAllPanels = gamePanels[^2..].Any(static panel => panel.Node.ActiveSelf);
        filler.SetActive(!needsAllPanels);
        SelectGamePanel(0);
    }

    /// <summary>Chooses a dungeon of the day by the index of its panel.</summary>
    public void SelectGamePanel(int index)
    {
        selectGame = gamePanels[index].dungeonId;
        Array.ForEach(gamePanels, panel => panel.SelectPanel(panel == gamePanels[index]));
        SetMainInfo(selectGame);
    }

    public void SelectDifficultyButton(int diff)
    {
        difficulty = diff;
        Array.ForEach(difficutyButtons, button => button.SelectButton(button.difficulty == diff));
        SetMainInfo(selectGame);
    }

    /// <summary>Shows the boss of a dungeon, and what a victory brings and costs at the chosen difficulty.</summary>
    private void SetMainInfo(int game)
    {
        WeekDungeonInfo.Param dungeon = Tov_Data.Instance.GetWeekDungeonInfoData(game)!;
        weekDungeonInfo = dungeon;
        bossObject.Show(dungeon.heroId);
        bossObject.scenery.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("dungeon", $"quarry-{dungeon.nation}");
        string level = Format.Level(dungeon.bossLevel[difficulty]);
        bossName.Value = $"{Tov_Language.STR_Data(dungeon.heroName)} <color={Ink.OnDark}>{level}</color>";
        registName.Value = Tov_Language.STR_Data(dungeon.registname);
        ShowPowerNeeded();
        reward.ShowGain((Tov_Property)dungeon.reward[difficulty], dungeon.rewardCount[difficulty]);
        bonus.ShowGain((Tov_Property)weekDungeonData.bonus[difficulty], weekDungeonData.bonusCount[difficulty]);
        useTicket.Value = $"-{Tov_WeekDungeonManager.TicketPrice(difficulty)}";
    }

    private void ShowPowerNeeded() =>
        powerNeeded.Value = SquadStrength.Compare(weekDungeonInfo.power[difficulty], PlayerSquad.WeekDungeon, Ink.OnDark);

    /// <summary>The index of the chosen dungeon's panel. Reserved: nothing reads it.</summary>
    public int selectPanel => Array.FindIndex(gamePanels, panel => panel.dungeonId == selectGame);
}
