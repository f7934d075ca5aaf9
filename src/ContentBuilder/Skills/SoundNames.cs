using ContentBuilder.Tables;
using Hollin.TovRPG;

namespace ContentBuilder.Skills;

/// <summary>Numbers of sounds by their names, which are easier to read.</summary>
internal sealed class SoundNames(RowReader reader)
{
    public const string File = TablesStep.Sounds;

    private readonly ILookup<string, int> ids = reader.Read<SoundList.Param>(File).ToLookup(static row => row.filename, static row => row.id);

    /// <summary>0 when there is no such sound.</summary>
    public int Id(string name) => ids[name].FirstOrDefault();
}
