using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An upgrade with what its next level gives and costs.</summary>
public sealed class Tov_PvpUpgradeItem : Component
{
    /// <summary>Seconds after a level, during which the next one can't be bought.</summary>
    private const float EffectTime = 0.5f;

    /// <summary>The distance between the blocks of the levels, in screen units.</summary>
    private const float StepGap = 2;

    /// <summary>How much of the upgrade's colour the next level's block has.</summary>
    private const float NextStepTint = 0.45f;

    /// <summary>The colour of the levels that are still farther away.</summary>
    private static readonly Colour StepAhead = Colour.Parse("#D9C29A");

    public Text itemName, maxLevel, explain, point;
    public Button upButton;
    public Node maxImage, pointIcon, levelupPos;

    /// <summary>
    /// A row with a small block for each level. Those that have been reached have the upgrade's colour, and the one that the button buys is paler.
    /// </summary>
    public CellList steps;

    public Colour stepColour;

    /// <summary>The background of an upgrade that is at its highest level.</summary>
    public Node complete;

    [State]
    public Action<int>? actionUp;

    [State]
    public bool isMax;

    /// <summary>The place of the upgrade in the list, counted from 0.</summary>
    [State]
    public int index;

    /// <summary>Whether a request or the effect after it is under way. Meanwhile the button is grey and silent.</summary>
    [State]
    public bool isLevelUp;

    [State]
    public PvpUpData.Param upData;

    /// <summary>The fame that the next level costs, or null at the highest.</summary>
    private int? price;

    /// <summary>Writes a value: a whole number as it is, and any other one in per cent.</summary>
    public static string FormatValue(float value) =>
        value == MathF.Floor(value) ? Format.Number((int)value) : $"{Format.Number((int)MathF.Round(value * 100))}%";

    /// <summary>The level that the list shows: the next one, or the highest once that has been reached.</summary>
    public static int ShownLevel(Tov_PvpUpgradeInfo info) => Math.Min(info.level + 1, info.maxLevel);

    /// <param name="info">The upgrade.</param>
    /// <param name="callback">Buys the next level. It gets <see cref="index"/>.</param>
    public void SetItem(Tov_PvpUpgradeInfo info, Action<int> callback)
    {
        index = info.id - 1;
        isMax = info.level >= info.maxLevel;
        actionUp = callback;
        upData = info.Row;
        complete.SetActive(isMax);
        ShowTexts(info);
        ShowSteps(info.level, info.maxLevel);
        price = info.NextPrice;
        ShowButton();
    }

    /// <summary>Buys the next level. While one is under way it does nothing.</summary>
    public void OnBtnUp()
    {
        if (isLevelUp)
        {
            return;
        }

        if (isMax)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.HighestLevel));
            return;
        }

        SetLevelUp(true);
        actionUp?.Invoke(index);
    }

    /// <summary>Begins or ends the time in which the upgrade can't be raised again.</summary>
    public void SetLevelUp(bool isUnderWay)
    {
        isLevelUp = isUnderWay;
        ShowButton();
    }

    /// <summary>Celebrates a new level, and then lets the player buy the next one.</summary>
    public IEnumerator<Wait> LevelUpAnim()
    {
        Flourish.Burst(levelupPos, SoundId.LevelUp);
        yield return Wait.Seconds(EffectTime);
        SetLevelUp(false);
    }

    protected override void OnCreated() => upButton.MayClick = () => !isLevelUp;

    /// <summary>Lets the player raise the upgrade again. An effect that was cut off by closing the page never ends by itself.</summary>
    protected override void OnEnabled() => isLevelUp = false;

    /// <summary>Writes the name with the level that can be bought, and what the upgrade gives now and at that level.</summary>
    private void ShowTexts(Tov_PvpUpgradeInfo info)
    {
        int shown = ShownLevel(info);
        string level = isMax ? Format.Level(shown) : $"▶ {Format.Level(shown)}";
        string colour = isMax ? Ink.Name : Ink.Gain;
        itemName.Value = $"{Tov_Language.STR_Data(upData.name)} <color={colour}>{level}</color>";
        maxLevel.Value = Tov_Language.STR("value_pvp_max_level", Format.Number(upData.maxlevel));

        // A drill has three values. The card shows only the one that the next level raises or, at the highest level, the first.
        string now = FormatValue(info.value[info.GetIdx()]);
        string gain = isMax ? now : $"{now} ▶ {FormatValue(upData.value[shown])}";
        explain.Value = $"{Tov_Language.STR_Data(upData.explain)}\n<size=20><color={Ink.Gain}>{gain}</color></size>";
    }

    /// <summary>Shows the button with the price in fame, or the sign of the highest level, which has no price.</summary>
    private void ShowButton()
    {
        maxImage.SetActive(isMax);
        pointIcon.SetActive(!isMax);
        point.Value = price is { } fame ? Format.Number(fame) : "";
        bool isBarred = isMax || isLevelUp;
        bool isTooDear = price > Tov_UserInfo.Instance.pvpManager.fame;
        if (isBarred)
        {
            Dress("button-disabled", "menuui", "menuimg_024_11");
        }
        else if (isTooDear)
        {
            Dress(PriceButton.ShortStyle, "interface", "button-plain");
        }
        else
        {
            Dress("button-choice", "menuui", "menuimg_024_10");
        }

        void Dress(string textStyle, string package, string sprite)
        {
            point.Style = textStyle;
            upButton.Get<Picture>()!.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile(package, sprite);
        }
    }

    /// <summary>Shows a block for each level, side by side in the row.</summary>
    private void ShowSteps(int level, int most)
    {
        // The blocks and the gaps between them fill the row. There is one gap less than there are blocks.
        Vector2 room = steps.Node.UsePlace().ActualSize;
        var size = new Vector2(((room.X + StepGap) / most) - StepGap, room.Y);
        steps.Show(Enumerable.Range(0, most), (Picture step, int i) =>
        {
            step.Colour = ColourOf(i);
            step.Node.UsePlace().Size = size;
        });

        Colour ColourOf(int step)
        {
            if (step == level)
            {
                return Colour.Lerp(StepAhead, stepColour, NextStepTint);
            }

            return step < level ? stepColour : StepAhead;
        }
    }
}
