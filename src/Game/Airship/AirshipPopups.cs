using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Asks by how many levels an element is to be raised: one, unless the player moves the slider. The popup stays open until the server has agreed.
/// </summary>
public sealed class Tov_Popup_SkyShipLvUp : Tov_Popup
{
    public Picture elementImg;
    public Text questionText, infoText, statText;

    /// <summary>The element's present level, and the level that it would reach.</summary>
    public Text now, then;

    /// <summary>Chooses how many levels to buy, up to as many as the points pay for. It hides when they pay for only one.</summary>
    public Slider amount;

    /// <summary>The number of levels, beside the slider.</summary>
    public Text levels;

    public PriceButton cost;

    [State]
    public int element;

    /// <summary>The levels that the points pay for, from the next one on. There is at least one.</summary>
    [State]
    public List<FlyShipSkillData.Param> steps = [];

    /// <summary>The levels that the player wants: at the slider's left end only the next one, and at its right end all.</summary>
    public List<FlyShipSkillData.Param> Chosen
    {
        get
        {
            int further = (int)MathF.Round((steps.Count - 1) * amount.Value);
            return steps[..(1 + further)];
        }
    }

    public override void SetPopup()
    {
        elementImg.Sprite = AirshipLantern.Picture(element);
        questionText.Value = AirshipLantern.Name(element) + Tov_Language.STR("element_upgrade");
        amount.Node.SetActive(steps.Count > 1);
        ShowAmount();
    }

    /// <summary>Shows what the chosen levels give and cost. The slider calls it when it moves.</summary>
    public void ShowAmount() => ShowSteps(Chosen);

    /// <summary>Shows which levels are still to come, while the server grants one after the other. From now on the player can only stop that.</summary>
    public void ShowProgress(List<FlyShipSkillData.Param> open)
    {
        ShowSteps(open);
        questionText.Value = AirshipLantern.Name(element) + Tov_Language.STR("value_ship_rising");
        amount.Node.SetActive(false);
        btnOk!.Interactable = false;
    }

    /// <summary>Shows the first and the last level of some steps, and what they give and cost.</summary>
    /// <param name="open">The steps that the player is about to buy, or those that the server hasn't granted yet.</param>
    private void ShowSteps(List<FlyShipSkillData.Param> open)
    {
        now.Value = Format.Level(open[0].level - 1);
        then.Value = Format.Level(open[^1].level);
        levels.Value = Tov_Language.STR("value_ship_levels", Format.Number(open.Count));

        // Each step raises one of two numbers. The line shows by how much all steps together raise each of them.
        IEnumerable<string> gains = open
            .GroupBy(static step => step.name, static step => step.value)
            .Select(static gain => $"{Tov_Language.STR_Data(gain.Key)} +{AirshipLantern.Percent(gain.Sum())}%");
        infoText.Value = string.Join(", ", gains);
        int points = open.Sum(static step => step.point);
        statText.Value = Tov_Language.STR("value_skill_stat", Format.Number(points));
        cost.Show(AirshipRules.Points, points);
    }

    protected override void PressOk() => actionOk?.Invoke();
}

/// <summary>Tells that an element has been raised, and by how much.</summary>
public sealed class Tov_Popup_SkyShipLvUp2 : Tov_Popup
{
    public Picture elementImg;
    public Text eleText, infoText, elementLvText;

    [State]
    public int element;

    /// <summary>The levels that were gained.</summary>
    [State]
    public List<FlyShipSkillData.Param> steps = [];

    public override void SetPopup()
    {
        string name = AirshipLantern.Name(element);
        elementImg.Sprite = AirshipLantern.Picture(element);
        eleText.Value = name + Tov_Language.STR("element_upgrade_fin");
        infoText.Value = string.Join('\n', steps
            .GroupBy(static step => step.RaisesAttack, static step => step.value)
            .Select(gain => GainLine(gain.Key, gain.Sum())));
        elementLvText.Value = $"{name} {Format.Level(steps[^1].level)}";

        string GainLine(bool isAttack, float gain) => Tov_Language.STR(
            isAttack ? "value_popup_hero_element_skill_attack" : "value_popup_hero_element_skill_health",
            name,
            AirshipLantern.Percent(gain));
    }
}

/// <summary>Asks whether all four elements are to be reset. It stays until the server has answered.</summary>
public sealed class Tov_Popup_FlyShipPointReset : Tov_Popup
{
    public Text resetPoint, resetGem;

    /// <summary>The points that the player gets back, and the price in gems, which is 0 for the first reset.</summary>
    [State]
    public int refund, price;

    /// <summary>What the next reset will cost, which is told with a free one.</summary>
    [State]
    public int nextPrice;

    public override void SetPopup()
    {
        resetPoint.Value = Tov_Language.STR("value_skill_stat_reset", Format.Number(refund));
        resetGem.Value = price == 0
            ? Tov_Language.STR("value_skill_stat_reset_free", Format.Number(nextPrice))
            : Tov_Language.STR("value_skill_stat_reset_pay", Format.Number(price));
    }

    protected override void PressOk() => actionOk?.Invoke();
}
