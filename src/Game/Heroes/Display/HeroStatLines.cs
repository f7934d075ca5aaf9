using System.Globalization;
using Stagecraft;
using Option = Hollin.TovRPG.EquipOption;

namespace Hollin.TovRPG;

/// <summary>The table of a hero's eleven stats. Its template is <c>menuui/hero-stats</c>.</summary>
public sealed class HeroStatLines : Component
{
    public StatLine attack, health, defence, agility, skillCool, range, critical, speed, evade, knockback, regKnockback;

    /// <summary>Writes a fraction in per cent: "12.5%" for 0.125.</summary>
    public static string Percent(float fraction, string format = "0.0") => Decimals(fraction * 100, format) + "%";

    /// <summary>Writes a number with no more digits than it needs, such as "1,340" or "0.85".</summary>
    public static string Decimals(float value, string format = "#,0.####") => value.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>Shows one of the player's heroes, with the bonuses of equipment and old friends.</summary>
    public void Show(Tov_InvenHeroData hero)
    {
        var sheet = new HeroSheet(hero);
        attack.Show(Format.Number(sheet.Attack), Bonus(sheet.AttackBonus, static bonus => "+" + Format.Number((long)bonus)));
        health.Show(Format.Number(sheet.Health), Bonus(sheet.HealthBonus, static bonus => "+" + Format.Number((long)bonus)));
        defence.Show(Percent(sheet.Defence), Bonus(sheet.DefenceBonus, static bonus => "+" + Percent(bonus)));
        agility.Show(Decimals(sheet.Row.agility, "0.00"), Bonus(sheet.AgilityBonus, static bonus => "−" + Decimals(bonus, "0.00")));
        skillCool.Show(
            Cooldown(hero.heroId, hero.activeSkillLevel),
            Bonus(sheet.Worn(Option.Cooldown), static bonus => "−" + Percent(bonus, "0.00")));
        ShowFixed(sheet.Row, sheet.Worn);
    }

    /// <summary>Shows what the table says of a hero at level 1.</summary>
    public void ShowBase(int heroId)
    {
        CharacterData.Param row = Tov_Data.Instance.GetHeroParam(heroId)!;
        attack.Show(Format.Number((long)row.attack[0]));
        health.Show(Format.Number((long)row.health[0]));
        defence.Show(Decimals(row.defence[0] * 100, "0.##") + " %");
        agility.Show(Decimals(row.agility));
        skillCool.Show(Cooldown(heroId, skillLevel: 0));
        ShowFixed(row, static _ => 0);
    }

    private static string Bonus(float amount, Func<float, string> write) => amount > 0 ? write(amount) : "";

    private static string Cooldown(int heroId, int skillLevel) =>
        HeroSkillBlock.ActiveSkillOf(heroId)?.coolTime is { Length: > 0 } seconds
            ? Decimals(seconds[Math.Clamp(skillLevel, 0, seconds.Length - 1)])
            : "";

    /// <summary>Shows the stats that no level changes.</summary>
    private void ShowFixed(CharacterData.Param row, Func<Option, float> worn)
    {
        range.Show(Decimals(row.range));
        critical.Show(Percent(row.criticalChance, "G7"), Bonus(worn(Option.CriticalChance), static bonus => "+" + Percent(bonus, "0.##")));
        speed.Show(Decimals(row.speed));
        evade.Show(Percent(row.evasion, "G7"), Bonus(worn(Option.Evasion), static bonus => "+" + Percent(bonus, "0.##")));
        knockback.Show(Decimals(row.knockback));
        regKnockback.Show(Decimals(row.regKnockback), Bonus(worn(Option.KnockbackResistance), static bonus => "+" + Decimals(bonus, "0.##")));
    }
}

/// <summary>One line of the table: a stat's value, and its bonus beside it.</summary>
public sealed class StatLine : Component
{
    public Text value, plus;

    public void Show(string amount, string bonus = "") => (value.Value, plus.Value) = (amount, bonus);
}
