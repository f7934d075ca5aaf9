using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The lantern of one element on the airship's page: its level, what that gives, and what the next one costs.</summary>
public sealed class AirshipLantern : Component
{
    public Text elementLvText, needPointText, attack, health;
    public ButtonLook raise;

    public static string Name(int element) => Tov_Language.STR($"element_{element}");

    public static Sprite? Picture(int element) => Tov_AssetLoader.Instance.GetSpriteFromFile("airship", $"lantern-{element}");

    /// <summary>Writes a fraction in per cent, without the sign: "0.7" for 0.007.</summary>
    public static string Percent(float fraction) => (fraction * 100).ToString("0.0", CultureInfo.InvariantCulture);

    public void Show(int element)
    {
        int level = Tov_UserInfo.Instance.skillPoint[element];
        FlyShipSkillData.Param[] bought = [.. AirshipRules.StepsTo(Tov_Data.Instance, element, level)];
        float attackGain = bought.Where(static step => step.RaisesAttack).Sum(static step => step.value);
        float healthGain = bought.Where(static step => !step.RaisesAttack).Sum(static step => step.value);
        elementLvText.Value = $"{Name(element)} <color={Ink.Name}>{Format.Level(level)}</color>";
        attack.Value = $"+{Percent(attackGain)}%";
        health.Value = $"+{Percent(healthGain)}%";

        // After the top level there is no next one.
        FlyShipSkillData.Param? next = level < AirshipRules.TopLevel ? Tov_Data.Instance.GetFlyShipSkillData(element, level + 1) : null;
        needPointText.Value = next == null ? Tov_Language.STR("value_memu_maxlevel") : $"{Tov_Language.STR("value_need_stat")}: {next.point}";
        raise.Show(AirshipRedMarks.CanRaise(element));
    }
}
