using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Topics of the guide book: modes first, then what the player owns.</summary>
public enum GuideID
{
    Scenario = 0,
    Explore = 1,
    WeekDungeon = 2,
    Tower = 3,
    Arena = 4,
    Guild = 5,
    GuildMap = 6,
    GuildShop = 7,
    GuildRaid = 8,
    GuildWar = 9,
    Hero = 10,
    Equip = 11,
    Elemnet = 12,
    Heart = 13,
}

/// <summary>The guide book: two groups of topics with a page each.</summary>
public sealed class Tov_Popup_GuideBook : Tov_Popup
{
    /// <summary>Of each group: the light behind its tab, its topics, and its label.</summary>
    public Node[] groupSelect = [], groupList = [];

    public Text[] groupText = [];

    /// <summary>Of each topic: the light behind it, its page, and its label.</summary>
    public Node[] listSelect = [], guideContents = [];

    public Text[] contentsText = [];

    /// <summary>The topic to open.</summary>
    [State]
    public GuideID guideId;

    /// <summary>What is open.</summary>
    [State]
    public int selectGroup, selectContents;

    public Colour selectColor = new(1, 0.89f, 0);

    public override void SetPopup()
    {
        ShowGroup(guideId >= GuideID.Hero ? 1 : 0);
        ShowContents((int)guideId);
    }

    /// <summary>Another group opens at its first topic.</summary>
    public void OnSelectGroup(int index)
    {
        if (index != selectGroup)
        {
            ShowGroup(index);
            ShowContents(index == 0 ? 0 : (int)GuideID.Hero);
        }
    }

    public void OnSelectContents(int index)
    {
        if (index != selectContents)
        {
            ShowContents(index);
        }
    }

    public void OnClose() => Close();

    private void ShowGroup(int group)
    {
        selectGroup = group;
        Show(group, groupText, groupSelect, groupList);
    }

    private void ShowContents(int topic)
    {
        selectContents = topic;
        Show(topic, contentsText, listSelect, guideContents);
    }

    private void Show(int chosen, Text[] labels, Node[] lights, Node[] pages)
    {
        for (int i = 0; i < labels.Length; i++)
        {
            labels[i].Colour = i == chosen ? selectColor : Colour.White;
            lights[i].SetActive(i == chosen);
            pages[i].SetActive(i == chosen);
        }
    }
}

/// <summary>Opens the guide book at a topic.</summary>
public sealed class Tov_BtnGuideBook : Component
{
    public GuideID guideID;

    protected override void OnStarted() => Get<Button>()?.Click.Add(() => Tov_MainUI.Instance.OnGuideBook(guideID));
}
