using System.Globalization;
using Stagecraft;
using Option = Hollin.TovRPG.EquipOption;

namespace Hollin.TovRPG;

/// <summary>The table of a hero's eleven stats. Its template is <c>menuui/hero-stats</c>.</summary>
public sealed class HeroStatLines : Component
{
    // The formats of the numbers, named after their decimals: Always2 always writes two, and AtMost2 leaves out zeros at the end.
    private const string Always1 = "0.0", Always2 = "0.00", AtMost2 = "0.##", AtMost4 = "#,0.####";

    public StatLine attack, health, defence, agility, skillCool, range, critical, speed, evade, knockback, regKnockback;

    /// <summary>Writes a fraction in per cent, with one decimal if no format is named: "12.0%" for 0.12, where <see cref="Format.Percent"/> writes "12%".</summary>
    public static string Percent(float fraction, string format = Always1) => Decimals(fraction * 100, format) + "%";

    /// <summary>Writes a number with no more digits than it needs, such as "1,340" or "0.85".</summary>
    public static string Decimals(float value, string format = AtMost4) => value.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>Shows one of the player's heroes, with the bonuses of equipment and old friends.</summary>
    public void Show(Tov_InvenHeroData hero)
    {
        var sheet = new HeroSheet(hero);
        attack.Show(Format.Number(sheet.Attack), Bonus(sheet.AttackBonus, static bonus => Format.Gain((long)bonus)));
        health.Show(Format.Number(sheet.Health), Bonus(sheet.HealthBonus, static bonus => Format.Gain((long)bonus)));
        defence.Show(Percent(sheet.Defence), Bonus(sheet.DefenceBonus, static bonus => "+" + Percent(bonus)));

        // Agility is the time between two attacks, and the cooldown that between two skills, so a bonus shortens them.
        agility.Show(Decimals(sheet.Row.agility, Always2), Bonus(sheet.AgilityBonus, static bonus => "−" + Decimals(bonus, Always2)));
        skillCool.Show(
            Cooldown(hero.heroId, hero.activeSkillLevel),
            Bonus(sheet.Worn(Option.Cooldown), static bonus => "−" + Percent(bonus, Always2)));
        ShowFixed(sheet.Row, sheet.Worn);
    }

    /// <summary>Shows what the table says of a hero at level 1, as the collection does.</summary>
    public void ShowBase(int heroId)
    {
        CharacterData.Param row = Tov_Data.Instance.GetHeroParam(heroId)!;
        attack.Show(Format.Number((long)row.attack[0]));
        health.Show(Format.Number((long)row.health[0]));

        // By the rules of the game, the collection writes this one percentage with a space before the sign.
        defence.Show(Decimals(row.defence[0] * 100, AtMost2) + " %");
        agility.Show(Decimals(row.agility));
        skillCool.Show(Cooldown(heroId, skillLevel: 0));
        ShowFixed(row, static _ => 0);
    }

    /// <summary>Writes a bonus, or nothing if there is none.</summary>
    private static string Bonus(float amount, Func<float, string> write) => amount > 0 ? write(amount) : "";

    private static string MorePercent(float bonus) => "+" + Percent(bonus, AtMost2);

    private static string Cooldown(int heroId, int skillLevel) =>
        HeroSkillBlock.ActiveSkillOf(heroId)?.coolTime is { Length: > 0 } seconds
            ? Decimals(Tov_Skill.AtLevel(seconds, skillLevel))
            : "";

    /// <summary>Shows the stats that no level changes.</summary>
    private void ShowFixed(CharacterData.Param row, Func<Option, float> worn)
    {
        range.Show(Decimals(row.range));
        critical.Show(Percent(row.criticalChance, AtMost4), Bonus(worn(Option.CriticalChance), MorePercent));
        speed.Show(Decimals(row.speed));
        evade.Show(Percent(row.evasion, AtMost4), Bonus(worn(Option.Evasion), MorePercent));
        knockback.Show(Decimals(row.knockback));
        regKnockback.Show(Decimals(row.regKnockback), Bonus(worn(Option.KnockbackResistance), static bonus => "+" + Decimals(bonus, AtMost2)));
    }
}

/// <summary>One line of the table: a stat's value, and its bonus beside it.</summary>
public sealed class StatLine : Component
{
    public Text value, plus;

    public void Show(string amount, string bonus = "")
    {
        value.Value = amount;
        plus.Value = bonus;
    }
}
