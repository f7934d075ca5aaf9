/*
 * Gives ZipArchive a read-only, seekable view of a shared file handle: each stream passes its own
 * Position to RandomAccess, so none moves another's place, and disposing one leaves the handle
 * open.
 */
using Microsoft.Win32.SafeHandles;

namespace Stagecraft;

/// <summary>Reads an open file. Several streams can read the same one at once, each at its own place.</summary>
internal sealed class PackageStream(SafeFileHandle file) : Stream
{
    public override bool CanRead => true;

    public override bool CanSeek => true;

    public override bool CanWrite => false;

    /// <summary>
    /// Measured once, on construction; seeks from the end count from it.
    /// </summary>
    public override long Length { get; } = RandomAccess.GetLength(file);

    public override long Position { get; set; }

    public override int Read(Span<byte> buffer)
    {
        int count = RandomAccess.Read(file, buffer, Position);
        // Advances by what was really read, which may be less than the buffer holds, and 0 at the
        // end.
        Position += count;
        return count;
    }

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    public override long Seek(long offset, SeekOrigin origin)
    {
        // The switch binds before the plus: with Length 100, -22 from the end gives 78.
        long position = offset + origin switch
        {
            SeekOrigin.Begin => 0,
            SeekOrigin.Current => Position,
            _ => Length,
        };

        // A damaged archive may lead there.
        return Position = position >= 0 ? position : throw new IOException("There is nothing before the beginning of a file.");
    }

    public override void Flush()
    {
    }

    public override void SetLength(long value) => throw new NotSupportedException();

    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
}
