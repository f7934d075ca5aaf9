using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells what is new in this version. Its words stand in its template.</summary>
public sealed class Tov_Popup_UpdateNews : Tov_Popup;

/// <summary>Explains fame points. Reserved: no screen opens it.</summary>
public sealed class Tov_Popup_FamePointInfo : Tov_Popup;

/// <summary>Tells the player that a feature has been unlocked.</summary>
public sealed class Tov_Popup_OpenContents : Tov_Popup
{
    /// <summary>The distance of OK from the middle when there is another button beside it, in units of the screen.</summary>
    private const float OkBeside = 109;

    public Text contentsName, contentsOpen;

    /// <summary>The feature's picture.</summary>
    public Picture picture;

    /// <summary>The button that only closes the popup, beside "Take a look".</summary>
    public Node later;

    /// <summary>The label of OK.</summary>
    public Text verb;

    /// <summary>Leads to the feature, after OK has closed the popup. If it is null, the popup has only OK.</summary>
    [State]
    public Action? look;

    /// <summary>
    /// The feature, as the number of cleared stages that unlocks it (an <see cref="UnlockStage"/>). 0 stands for the guide missions, which
    /// the campaign's map announces.
    /// </summary>
    [State]
    public int contentsType;

    public override void SetPopup()
    {
        (string key, string icon) = contentsType switch
        {
            0 => ("value_contents_guide", "GuideBook"),
            UnlockStage.Exploration => ("value_contents_explore", "Exploration"),
            UnlockStage.WeekDungeon => ("value_contents_week", "WeekDungeon"),
            UnlockStage.Guild => ("value_contents_guild", "Guild"),
            UnlockStage.Arena => ("value_contents_pvp", "Pvp"),
            UnlockStage.Tower => ("value_contents_tower", "Top"),
            _ => ("", "World"),
        };
        string name = key.Length == 0 ? "" : Tov_Language.STR(key);
        contentsName.Value = Tov_Language.STR("value_popup_contents_Open", name);
        contentsOpen.Value = Tov_Language.STR(contentsType switch
        {
            0 => "value_contents_guide_use",
            UnlockStage.Exploration => "value_contents_explore_team",
            _ => "value_popup_contents_Open2",
        });
        picture.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", "menu-" + icon);
        later.SetActive(look != null);
        if (look == null)
        {
            // Enter belongs to the other button, which is hidden now.
            btnOk!.Keys = ButtonKeys.Enter;
        }
        else
        {
            verb.Value = Tov_Language.STR_UI("Text_take_a_look");
            Place place = btnOk!.Node.UsePlace();
            place.Position = place.Position with { X = OkBeside };
            actionOk = look;
        }
    }
}
