using Stagecraft;

namespace Hollin.TovRPG;

// Popups that no screen opens.

/// <summary>Says that the guild has been founded.</summary>
public sealed class Tov_Popup_GuildCreateComplete : Tov_Popup;

/// <summary>Explains guild coins.</summary>
public sealed class Tov_Popup_GuildRedGemInfo : Tov_Popup;

/// <summary>Explains the guild ranking.</summary>
public sealed class Tov_Popup_GuildRaningInfo : Tov_Popup;

/// <summary>Offers room for more members.</summary>
public sealed class Tov_Popup_GuildSlotOpen : Tov_Popup
{
    public PriceButton cost;
    public Button btnRedGemInfo;

    [State]
    public int costNum;

    [State]
    public Action? infoAction;

    public override void SetPopup() => cost.Show(Tov_Property.GuildPoint, costNum);

    protected override void OnCreated() => btnRedGemInfo.Click.Add(() => infoAction?.Invoke());
}

/// <summary>A short choice of emblems, whose template binds each button to its number.</summary>
public sealed class Tov_Popup_GuildEmblemSelect : Tov_Popup
{
    /// <summary>The frames around the emblems, of which the one of the guild's own emblem shows.</summary>
    public Node[] marks = [];

    [State]
    public int emblemIndex;

    public override void SetPopup()
    {
        foreach ((int emblem, Node mark) in marks.Index())
        {
            mark.SetActive(emblem == emblemIndex);
        }
    }

    public void SelectEmblem(int emblem)
    {
        emblemIndex = emblem;
        SetPopup();
        actionOk?.Invoke();
    }
}

/// <summary>A short choice of flags: every tenth one.</summary>
public sealed class Tov_Popup_GuildFlagSelect : Tov_Popup
{
    private const int Step = 10;

    /// <summary>The frames around the flags, of which the one of the guild's own flag shows.</summary>
    public Node[] marks = [];

    [State]
    public int flagIndex;

    public override void SetPopup()
    {
        foreach ((int place, Node mark) in marks.Index())
        {
            mark.SetActive(place * Step == flagIndex);
        }
    }

    public void SelectFlag(int flag)
    {
        flagIndex = flag;
        SetPopup();
        actionOk?.Invoke();
    }
}
