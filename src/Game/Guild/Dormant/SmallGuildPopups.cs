using Stagecraft;

namespace Hollin.TovRPG;

// Popups that no screen opens yet.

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
    [State]
    public int emblemIndex;

    public void SelectEmblem(int index)
    {
        emblemIndex = index;
        actionOk?.Invoke();
    }
}

/// <summary>The same for flags.</summary>
public sealed class Tov_Popup_GuildFlagSelect : Tov_Popup
{
    [State]
    public int flagIndex;

    public void SelectFlag(int index)
    {
        flagIndex = index;
        actionOk?.Invoke();
    }
}
