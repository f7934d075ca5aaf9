namespace Hollin.TovRPG;

/// <summary>How every screen writes the name and the options of a piece of equipment.</summary>
public static class EquipTexts
{
    /// <summary>The colour of a piece's name in a popup that tells of a success.</summary>
    public const string SuccessColour = Ink.Gain;

    /// <summary>The piece's name without its level, such as "Paper sabre".</summary>
    public static string Name(Tov_InvenEquipData piece) => Tov_Language.STR_Data(piece.name);

    /// <summary>The piece's name with its level, such as "Paper sabre +2".</summary>
    public static string NameLine(Tov_InvenEquipData piece)
    {
        string name = Name(piece);
        return piece.level > 0 ? $"{name} {Highlight(Level(piece.level))}" : name;
    }

    /// <summary>A level as it is written, such as "+2".</summary>
    public static string Level(int level) => Tov_Language.STR("value_Upgrade", Format.Number(level));

    /// <summary>Writes a level, or what the next one brings, in a colour of its own.</summary>
    public static string Highlight(string text) => $"<color={Ink.Name}>{text}</color>";

    /// <summary>The name of a kind of equipment, such as "Weapon". Kinds count from 0.</summary>
    public static string Kind(int kind) => Tov_Language.STR($"value_menu_equip_type_{kind + 1}");

    /// <summary>The base options with their values, such as "Attack +9", with a line for each.</summary>
    public static string BaseLines(Tov_InvenEquipData piece) => BaseOptions(piece.option, i => BaseValue(piece, i, piece.level));

    /// <summary>Writes the base options, of which there are one or two. Each is attack or health.</summary>
    /// <param name="options">The ids of a piece's options.</param>
    /// <param name="value">Gives the written value of the option at an index.</param>
    /// <param name="separator">Stands between the two options.</param>
    public static string BaseOptions(int[] options, Func<int, string> value, string separator = "\n")
    {
        List<string> lines = [];
        for (int i = 0; i < Tov_InvenEquipData.BaseOptions && i < options.Length; i++)
        {
            // An id of 0 stands for no second option.
            if (i > 0 && options[i] <= 0)
            {
                break;
            }

            string name = Tov_Language.STR((EquipOption)options[i] == EquipOption.Attack ? "value_attack" : "value_health");
            lines.Add($"{name} +{value(i)}");
        }

        return string.Join(separator, lines);
    }

    /// <summary>The value that a base option of the piece has at a level, which needn't be the present one.</summary>
    public static string BaseValue(Tov_InvenEquipData piece, int index, int level) =>
        HeroStatLines.Decimals(piece.value[index] + (piece.levelPlus.ElementAtOrDefault(index) * level));

    /// <summary>
    /// The attack and the health that a hero gets from a piece, such as "Cinder gets: Attack +9", whatever the hero wears now.
    /// </summary>
    public static string GiftLine(Tov_InvenEquipData piece, Tov_InvenHeroData hero)
    {
        (int attack, int health) = HeroSheet.Gain(piece, hero);
        IEnumerable<string> lines = new (string Name, int Amount)[] { ("value_attack", attack), ("value_health", health) }
            .Where(static gain => gain.Amount > 0)
            .Select(static gain => $"{Tov_Language.STR(gain.Name)} {Format.Gain(gain.Amount)}");
        return Tov_Language.STR("value_menu_equip_gift", HeroPortrait.Name(hero.heroId), string.Join(" · ", lines));
    }

    /// <summary>The index of the extra option that opens at exactly this level, or null if none does.</summary>
    public static int? OptionOpenedAt(int level)
    {
        int index = Tov_InvenEquipData.BaseOptions;
        while (Tov_InvenEquipData.UnlockLevel(index) < level)
        {
            index++;
        }

        return Tov_InvenEquipData.UnlockLevel(index) == level ? index : null;
    }

    /// <summary>An extra option with the level that opens it, such as "+2 Critical chance: 1.50%".</summary>
    public static string ExtraLine(Tov_InvenEquipData piece, int index) =>
        $"{Format.Gain(Tov_InvenEquipData.UnlockLevel(index))} {OptionName(piece.option[index])}: {ExtraValue(piece, index)}";

    public static string OptionName(int id) => Tov_Language.STR_Data(Tov_Data.Instance.GetTreasureOption(id)?.name ?? "");

    /// <summary>
    /// The value of an extra option. The table says of each whether it is a number or a fraction, which is written in per cent. For the own defence the text
    /// says "up to", since some modes measure it by the defence that the hero had at level 1.
    /// </summary>
    /// <param name="piece">The piece.</param>
    /// <param name="index">The option's index.</param>
    /// <param name="sign">Stands right before the number.</param>
    public static string ExtraValue(Tov_InvenEquipData piece, int index, string sign = "")
    {
        bool isPlainNumber = Tov_Data.Instance.GetTreasureOption(piece.option[index])?.vaue == 0;
        string value = sign + (isPlainNumber ? HeroStatLines.Decimals(piece.value[index]) : HeroStatLines.Percent(piece.value[index], "0.00"));
        return (EquipOption)piece.option[index] == EquipOption.Defence ? Tov_Language.STR("value_at_most", value) : value;
    }
}
