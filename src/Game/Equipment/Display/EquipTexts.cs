namespace Hollin.TovRPG;

/// <summary>How every screen writes the name and the options of a piece of equipment.</summary>
public static class EquipTexts
{
    /// <summary>The first two options of a piece grow with its level. The others open one by one and never grow.</summary>
    public const int BaseOptions = 2;

    /// <summary>The colour of what an upgrade brings.</summary>
    public const string Upgraded = Ink.Name;

    /// <summary>The colour of a piece's name in the news of a popup.</summary>
    public const string Gained = Ink.Gain;

    private const int AttackOption = 1;

    /// <summary>"Paper sabre", without its level.</summary>
    public static string Name(Tov_InvenEquipData piece) => Tov_Language.STR_Data(piece.name);

    /// <summary>"Paper sabre +2"</summary>
    public static string NameLine(Tov_InvenEquipData piece) => piece.level > 0 ? $"{Name(piece)} {Highlight(Level(piece.level))}" : Name(piece);

    /// <summary>"+2"</summary>
    public static string Level(int level) => Tov_Language.STR("value_Upgrade", Format.Number(level));

    public static string Highlight(string text) => $"<color={Upgraded}>{text}</color>";

    /// <summary>"Weapon", for a kind that counts from 0.</summary>
    public static string Kind(int kind) => Tov_Language.STR($"value_menu_equip_type_{kind + 1}");

    /// <summary>"Attack +9", and a second line if the piece has a second base option.</summary>
    public static string BaseLines(Tov_InvenEquipData piece) => BaseLines(piece.option, i => BaseValue(piece, i, piece.level));

    /// <param name="options">The ids of a piece's options.</param>
    /// <param name="value">Writes the value of the option at an index.</param>
    /// <param name="separator">Stands between the two options.</param>
    public static string BaseLines(int[] options, Func<int, string> value, string separator = "\n") => string.Join(
        separator,
        options.Take(BaseOptions).TakeWhile(static (id, i) => i == 0 || id > 0)
            .Select((id, i) => $"{Tov_Language.STR(id == AttackOption ? "value_attack" : "value_health")} +{value(i)}"));

    public static string BaseValue(Tov_InvenEquipData piece, int index, int level) =>
        HeroStatLines.Decimals(piece.value[index] + (piece.levelPlus.ElementAtOrDefault(index) * level));

    /// <summary>The level from which the extra option at an index counts.</summary>
    public static int UnlockLevel(int index) => 2 * (index - 1);

    /// <summary>"+2 Critical chance: 1.50%"</summary>
    public static string ExtraLine(Tov_InvenEquipData piece, int index) =>
        $"{Format.Gain(UnlockLevel(index))} {OptionName(piece.option[index])}: {ExtraValue(piece, index)}";

    public static string OptionName(int id) => Tov_Language.STR_Data(Tov_Data.Instance.GetTreasureOption(id)?.name ?? "");

    public static string ExtraValue(Tov_InvenEquipData piece, int index) => Tov_Data.Instance.GetTreasureOption(piece.option[index])?.vaue == 0
        ? HeroStatLines.Decimals(piece.value[index])
        : HeroStatLines.Percent(piece.value[index], "0.00");
}
