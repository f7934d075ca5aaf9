using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An upgrade with what its next level gives and costs.</summary>
public sealed class Tov_PvpUpgradeItem : Component
{
    private const float EffectTime = 0.5f;

    public Text itemName, maxLevel, explain, point;
    public Button upButton;
    public Node maxImage, pointIcon, levelupPos;

    [State]
    public Action<int>? actionUp;

    [State]
    public bool isMax;

    [State]
    public int index;

    /// <summary>A request or its effect is under way.</summary>
    [State]
    public bool isLevelUp;

    [State]
    public PvpUpData.Param upData;

    /// <summary>Counts are whole numbers; everything else is a part, written in per cent.</summary>
    public static string FormatValue(float value) => value == MathF.Floor(value) ? Format.Number((int)value) : $"{Format.Number((int)MathF.Round(value * 100))}%";

    /// <summary>The list offers the next level, as long as there is one.</summary>
    public static int ShownLevel(Tov_PvpUpgradeInfo info) => Math.Min(info.level + 1, info.maxLevel);

    public void SetItem(Tov_PvpUpgradeInfo info, Action<int> callback)
    {
        (index, isMax, actionUp, upData) = (info.id - 1, info.level >= info.maxLevel, callback, info.Row);
        int shown = ShownLevel(info);
        string next = isMax ? "" : $" ▶ {FormatValue(upData.value[shown])}";
        maxLevel.Value = Tov_Language.STR("value_pvp_max_level", Format.Number(upData.maxlevel));
        string now = info.level == 0 || isMax ? "" : $"<color={Ink.Gain}>{Format.Level(info.level)} ▶</color> ";
        itemName.Value = $"{Tov_Language.STR_Data(upData.name)} {now}<color={Ink.Name}>{Format.Level(shown)}</color>";
        explain.Value = $"{Tov_Language.STR_Data(upData.explain)}\n<size=22><color={Ink.Gain}>[{FormatValue(info.value[info.GetIdx()])}{next}]</color></size>";
        maxImage.SetActive(isMax);
        pointIcon.SetActive(!isMax);
        point.Value = isMax ? "" : Format.Number(upData.point[shown]);
        bool isShort = !isMax && info.NextPrice > Tov_UserInfo.Instance.pvpManager.fame;
        point.Style = isShort ? PriceButton.ShortStyle : "button";
        upButton.Get<Picture>()!.Sprite = isShort
            ? Tov_AssetLoader.Instance.GetSpriteFromFile("interface", "button-plain")
            : Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", isMax ? "menuimg_024_11" : "menuimg_024_10");
    }

    public void OnBtnUp()
    {
        if (isLevelUp)
        {
            return;
        }

        if (isMax)
        {
            Popups.Toast(Tov_Language.STR("ToastMessage_19"));
            return;
        }

        isLevelUp = true;
        actionUp?.Invoke(index);
    }

    public IEnumerator<Wait> LevelUpAnim()
    {
        Flourish.Burst(levelupPos, SoundId.LevelUp);
        yield return Wait.Seconds(EffectTime);
        isLevelUp = false;
    }

    /// <summary>The effect doesn't end when its page closes first.</summary>
    protected override void OnEnabled() => isLevelUp = false;
}
