using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The topics of the guide book. Those from <see cref="Hero"/> on are about what the player owns, the others about modes.</summary>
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
    /// <summary>The two groups, by their tabs.</summary>
    private const int ModeGroup = 0, BelongingsGroup = 1;

    /// <summary>The tabs of the groups, and those of all topics in the order of <see cref="GuideID"/>.</summary>
    public TabGroup groupSelect, listSelect;

    /// <summary>The topic to open.</summary>
    [State]
    public GuideID guideId;

    public override void SetPopup()
    {
        groupSelect.Select(guideId < GuideID.Hero ? ModeGroup : BelongingsGroup);
        listSelect.Select((int)guideId);
        groupSelect.Changed = group => listSelect.Select((int)(group == ModeGroup ? GuideID.Scenario : GuideID.Hero));
    }

    // The rest is reserved: no screen uses it. The tabs themselves keep the book's state and take the taps.

    public int selectGroup => groupSelect.Selected;

    public int selectContents => listSelect.Selected;

    public Node[] groupList => [.. groupSelect.Tabs.Select(static tab => tab.page!)];

    public Node[] guideContents => [.. listSelect.Tabs.Select(static tab => tab.page!)];

    /// <summary>Does what a tap on a group's tab does.</summary>
    public void OnSelectGroup(int index) => groupSelect.Press(index);

    /// <summary>Does what a tap on a topic's tab does.</summary>
    public void OnSelectContents(int index) => listSelect.Press(index);

    /// <summary>Closes the book.</summary>
    public void OnClose() => Close();
}

/// <summary>Lets the button of its object open the guide book at a topic.</summary>
public sealed class Tov_BtnGuideBook : Component
{
    public GuideID guideID;

    protected override void OnStarted() => Get<Button>()?.Click.Add(() => Tov_MainUI.Instance.OnGuideBook(guideID));
}
