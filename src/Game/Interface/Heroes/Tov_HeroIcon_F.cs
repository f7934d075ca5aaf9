using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a hero as a small card, with rarity, element, level and stars. All lists of heroes use it.</summary>
public sealed class Tov_HeroIcon_F : Component
{
    private const string Package = "heroicon";

    public Picture heroIcon;
    public Picture overPower;

    /// <summary>The level's number. The template has the letters before it.</summary>
    public Text levelNum;

    /// <summary>The hero's stars.</summary>
    public Picture grade;

    /// <summary>The frame of the rarity.</summary>
    public Picture worth;

    public Picture? attribute;

    /// <summary>The frame of a selected icon.</summary>
    public Node select;

    /// <summary>The shade over a hero who already stands in the squad, has been chosen, or can't be chosen.</summary>
    public Node use;

    /// <summary>The tick on that shade. A hero who can't be chosen has the shade without it.</summary>
    public Node? tick;

    public Node? lockIcon;
    public Node newIcon;

    /// <summary>Two more marks of the template. Reserved: nothing shows them.</summary>
    public Node? special, strength;

    /// <summary>The hero's id and its key in the inventory, of the entry that was shown last. Reserved: no screen reads them.</summary>
    [State]
    public int heroId, invenId;

    /// <summary>Whether the hero already stands in the squad or has been chosen. Reserved: no screen reads it.</summary>
    [State]
    public bool isUsed;

    /// <summary>The names of the pictures for each rarity, and below them those for each grade, overpower step and element.</summary>
    [State]
    public string[] spWorth = ["UI_Rare_box00", "UI_Rare_box01", "UI_Rare_box02", "UI_Rare_box03", "UI_Rare_box04", "UI_Rare_box05"];

    [State]
    public string[] spGrade = ["UI_Star00", "UI_Star01", "UI_Star02", "UI_Star03", "UI_Star04"];

    [State]
    public string[] spOverpower = ["UI_OP_s00", "UI_OP_s01", "UI_OP_s02", "UI_OP_s03", "UI_OP_s04"];

    [State]
    public string[] spAttribute = ["UI_Element00", "UI_Element01", "UI_Element02", "UI_Element03"];

    /// <summary>Shows a hero that isn't in the inventory.</summary>
    /// <param name="heroId">The hero's id in the hero table.</param>
    /// <param name="grade">The grade, 0 to 4.</param>
    /// <param name="level">The level, counted from 0.</param>
    /// <param name="overPower">The overpower step, 0 to 5.</param>
    /// <param name="worth">Rarity, 0 to 5.</param>
    /// <param name="attribute">Element, 0 to 3.</param>
    public void SetIcon(int heroId, int grade, int level, int overPower, int worth, int attribute)
    {
        ShowHero(heroId, grade, level, overPower, worth, attribute);
        newIcon.SetActive(false);
    }

    /// <summary>Shows a hero of the inventory, with a mark if it is new.</summary>
    public void SetIcon(Tov_InvenHeroData? heroData) => SetIcon(heroData, updateNewMark: true);

    /// <summary>Shows a hero of the inventory. For null the portrait of the last one stays, without anything on it.</summary>
    /// <param name="heroData">The entry.</param>
    /// <param name="updateNewMark">Whether the mark of new heroes follows the entry. Otherwise it stays as it is.</param>
    public void SetIcon(Tov_InvenHeroData? heroData, bool updateNewMark)
    {
        if (heroData == null)
        {
            ShowParts(false);
            overPower.Node.SetActive(false);
            special?.SetActive(false);
            HideMarks();
            newIcon.SetActive(false);
            return;
        }

        ShowHero(heroData.heroId, heroData.grade, heroData.level, heroData.overpower, heroData.worth, attribute: heroData.element);
        if (updateNewMark)
        {
            newIcon.SetActive(heroData.isNew);
        }

        invenId = heroData.invenKey;
        heroId = heroData.heroId;
    }

    public void SelectIcon(bool on) => select.SetActive(on);

    /// <summary>Marks the hero as taken, with the shade and its tick, or takes that mark away.</summary>
    public void SetUsed(bool on)
    {
        use.SetActive(on);
        tick?.SetActive(on);
        isUsed = on;
    }

    /// <summary>Darkens a hero who can't be chosen.</summary>
    public void Bar()
    {
        use.SetActive(true);
        tick?.SetActive(false);
    }

    public void NewIcon(bool on) => newIcon.SetActive(on);

    public void Lock(bool on) => lockIcon?.SetActive(on);

    /// <summary>Fills in the card and hides its marks. The values are those of the public <c>SetIcon</c>.</summary>
    private void ShowHero(int heroId, int grade, int level, int overPower, int worth, int attribute)
    {
        ShowParts(true);
        heroIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile(Package, heroId.ToString(CultureInfo.InvariantCulture));
        levelNum.Value = (level + 1).ToString(CultureInfo.InvariantCulture);
        Show(this.grade, spGrade, grade, "grade");
        Show(this.worth, spWorth, worth, "worth");
        this.overPower.Node.SetActive(overPower > 0);
        if (overPower > 0)
        {
            Show(this.overPower, spOverpower, overPower, "overpower", first: 1);
        }

        if (this.attribute != null)
        {
            Show(this.attribute, spAttribute, attribute, "element");
        }

        HideMarks();
    }

    /// <summary>Shows the picture for a value. For one without a picture the old picture stays.</summary>
    /// <param name="picture">The part of the card.</param>
    /// <param name="names">The names of the pictures.</param>
    /// <param name="value">The hero's value.</param>
    /// <param name="what">The value's name for the log.</param>
    /// <param name="first">The value that the first picture shows.</param>
    private static void Show(Picture picture, string[] names, int value, string what, int first = 0)
    {
        int index = value - first;
        if (index >= 0 && index < names.Length)
        {
            picture.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile(Package, names[index]);
        }
        else
        {
            Log.Error($"Out of Range heroData {what} : {value}");
        }
    }

    private void ShowParts(bool on)
    {
        levelNum.Node.SetActive(on);
        grade.Node.SetActive(on);
        worth.Node.SetActive(on);
        attribute?.Node.SetActive(on);
    }

    private void HideMarks()
    {
        select.SetActive(false);
        SetUsed(false);
        lockIcon?.SetActive(false);
        strength?.SetActive(false);
    }

    // The rest is reserved: nothing uses it.

    /// <summary>Does the same as <see cref="SetUsed"/> with true.</summary>
    public void SetEnableIcon() => SetUsed(true);

    /// <summary>Does the same as <see cref="SetUsed"/> with false.</summary>
    public void SetDisableIcon() => SetUsed(false);

    /// <summary>Makes the portrait pale.</summary>
    public void SetTransparent() => heroIcon.Colour = Colour.White.WithAlpha(0.7f);
}
