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
    /// <summary>The tabs of the groups, and those of all topics in the order of <see cref="GuideID"/>.</summary>
    public TabGroup groupSelect, listSelect;

    /// <summary>The topic to open.</summary>
    [State]
    public GuideID guideId;

    public int selectGroup => groupSelect.Selected;

    public int selectContents => listSelect.Selected;

    public Node[] groupList => [.. groupSelect.Tabs.Select(static tab => tab.page!)];

    public Node[] guideContents => [.. listSelect.Tabs.Select(static tab => tab.page!)];

    public override void SetPopup()
    {
        groupSelect.Select(guideId >= GuideID.Hero ? 1 : 0);
        listSelect.Select((int)guideId);
        groupSelect.Changed = group => listSelect.Select(group == 0 ? 0 : (int)GuideID.Hero);
    }

    public void OnSelectGroup(int index) => groupSelect.Press(index);

    public void OnSelectContents(int index) => listSelect.Press(index);

    public void OnClose() => Close();
}

/// <summary>Opens the guide book at a topic.</summary>
public sealed class Tov_BtnGuideBook : Component
{
    public GuideID guideID;

    protected override void OnStarted() => Get<Button>()?.Click.Add(() => Tov_MainUI.Instance.OnGuideBook(guideID));
}
