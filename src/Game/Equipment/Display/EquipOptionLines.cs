using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// What a piece of equipment gives to its wearer: attack, health or both as its base options, and below them the extra ones, which its levels unlock. The
/// template is <c>treasureicon/equip-options</c>.
/// </summary>
public sealed class EquipOptionLines : Component
{
    public Text defaultOption;

    /// <summary>A line for each extra option. Each line's parent is hidden when the line isn't needed.</summary>
    public Text[] optionDesc = [];

    /// <summary>The padlock of each line.</summary>
    public Node[] locks = [];

    public Colour lockedColour, unlockedColour;

    /// <summary>Shows what the options of one of the player's pieces are worth.</summary>
    public void Show(Tov_InvenEquipData piece) => Show(
        EquipTexts.BaseLines(piece),
        piece.option,
        index => EquipTexts.ExtraLine(piece, index),
        index => !piece.IsOpen(index));

    /// <summary>Shows what the table says of a piece: its base values, all in one line, and the names of its extra options.</summary>
    public void Show(TreasureData.Param row) => Show(
        EquipTexts.BaseOptions(row.option, index => HeroStatLines.Decimals(row.defaultvalue[index]), separator: " "),
        row.option,
        index => EquipTexts.OptionName(row.option[index]),
        static _ => false);

    /// <param name="baseLines">The text of the base options.</param>
    /// <param name="options">The ids of all options, the base ones first.</param>
    /// <param name="write">Gives the text of the extra option at an index of <paramref name="options"/>.</param>
    /// <param name="isLocked">Tells whether the option at an index is still locked.</param>
    private void Show(string baseLines, int[] options, Func<int, string> write, Func<int, bool> isLocked)
    {
        defaultOption.Value = baseLines;
        foreach ((int i, Text line) in optionDesc.Index())
        {
            int index = i + Tov_InvenEquipData.BaseOptions;
            bool exists = options.ElementAtOrDefault(index) != 0;
            line.Node.Parent!.SetActive(exists);
            if (exists)
            {
                line.Value = write(index);
                line.Colour = isLocked(index) ? lockedColour : unlockedColour;
                locks[i].SetActive(isLocked(index));
            }
        }
    }
}
