using System.IO.Hashing;

namespace Stagecraft;

/// <summary>The CRC-32 of a file, by which ZIP archives know their content.</summary>
public static class Checksum
{
    public static uint Of(string file)
    {
        var sum = new Crc32();
        using FileStream content = File.OpenRead(file);
        sum.Append(content);
        return sum.GetCurrentHashAsUInt32();
    }
}
