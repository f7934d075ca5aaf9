using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One of the five difficulties.</summary>
public sealed class Tov_WD_DifficutyButton : Component
{
    public Text buttonName;
    public Picture buttonBack;

    /// <summary>The button's picture while it is selected, and while it isn't.</summary>
    public Sprite spOnImage, spOffImage;

    /// <summary>The colour of the button's text while it is selected, and while it isn't.</summary>
    public Colour crOnText1, crOffText1;

    /// <summary>The stars, of which one shows for each step of the difficulty.</summary>
    public Node[] stars = [];

    /// <summary>The difficulty, counted from 0.</summary>
    [State]
    public int difficulty;

    [State]
    public Action<int>? actionSelect;

    /// <summary>Whether this is the chosen difficulty. Reserved: nothing reads it.</summary>
    [State]
    public bool selected;

    public void SetButton(int diff)
    {
        difficulty = diff;
        buttonName.Value = Tov_Language.STR($"Difficulty_{diff}");
        foreach ((int i, Node star) in stars.Index())
        {
            star.SetActive(i <= diff);
        }

        SelectButton(false);
    }

    public void SelectButton(bool select)
    {
        selected = select;
        buttonBack.Sprite = select ? spOnImage : spOffImage;
        buttonName.Colour = select ? crOnText1 : crOffText1;
    }

    public void OnBtnSelect() => actionSelect?.Invoke(difficulty);
}
