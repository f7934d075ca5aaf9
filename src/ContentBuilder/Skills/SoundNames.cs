using ContentBuilder.Tables;
using Hollin.TovRPG;

namespace ContentBuilder.Skills;

/// <summary>Looks up the numbers of sounds by their names, which are easier to read in the design.</summary>
internal sealed class SoundNames(RowReader reader)
{
    public const string File = TablesStep.Sounds;

    private readonly ILookup<string, int> ids = reader.Read<SoundList.Param>(File).ToLookup(static row => row.filename, static row => row.id);

    /// <summary>
    /// The number of a sound. An unknown name fails with a FormatException. This isn't for voices: heroes with the same voice have a row each, all with the same
    /// name.
    /// </summary>
    public int Id(string name) => ids.Contains(name) ? ids[name].First() : throw new FormatException($"there is no sound \"{name}\"");
}
