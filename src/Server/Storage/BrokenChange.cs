using System.Buffers.Binary;

namespace Hollin.TovRPG.Server;

/// <summary>
/// Before SQLite changes a save, it notes in a second file what stood there. When the program is killed in between, the next start takes the broken change
/// back. But if somebody has put another save in the place of that one meanwhile, the notes would spoil it.
/// </summary>
internal static class BrokenChange
{
    /// <summary>Deletes the notes beside a save if they belong to another one.</summary>
    public static void DropForeign(string save)
    {
        string notes = $"{save}-journal";
        if (File.Exists(notes) && ChangesBefore(File.ReadAllBytes(notes)) is { } before && SaveHeader.ChangesOf(save) - before is not (0 or 1))
        {
            File.Delete(notes);
        }
    }

    /// <summary>
    /// How many changes the save had had before the broken one. Null if the notes are no longer valid, or were never finished, so that the change can't have
    /// reached the save.
    /// </summary>
    private static int? ChangesBefore(ReadOnlySpan<byte> notes)
    {
        const int HeadLength = 28, NumberLength = 4, SumLength = 4;
        if (notes.Length < HeadLength || !notes.StartsWith<byte>([0xd9, 0xd5, 0x05, 0xf9, 0x20, 0xa1, 0x63, 0xd7]))
        {
            return null;
        }

        // The head tells the number of pages, the place of the first one and the length of each. Before a page stands its number, and a checksum behind it. The
        // notes have a single head, since with cache_spill off (see Database) SQLite writes nothing into the save before the whole change is noted.
        int pages = Number(notes, 8), start = Number(notes, 20), length = Number(notes, 24);
        for (int i = 0; i < pages; i++)
        {
            int place = start + (i * (NumberLength + length + SumLength));
            if (place + NumberLength + SaveHeader.Length > notes.Length)
            {
                return null;
            }

            if (Number(notes, place) == 1)
            {
                return SaveHeader.ChangesIn(notes[(place + NumberLength)..]);
            }
        }

        return null;

        static int Number(ReadOnlySpan<byte> notes, int place) => BinaryPrimitives.ReadInt32BigEndian(notes[place..]);
    }
}
