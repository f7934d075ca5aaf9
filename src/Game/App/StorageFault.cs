using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Why the game can't save.</summary>
public static class StorageFault
{
    /// <summary>A disk with less room than this takes no save.</summary>
    private const long LeastRoom = 1 << 20;

    /// <summary>The key of the text that tells the player. It names a full disk only if the disk is full.</summary>
    public static string TextKey(Stage stage) => IsDiskFull(stage.Setup.DataFolder) ? "NET_DISK_FULL" : "NET_NOT_STORED";

    private static bool IsDiskFull(string? folder)
    {
        try
        {
            return folder != null && new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace < LeastRoom;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or ArgumentException)
        {
            // The drive is gone, or it is one of another machine.
            return false;
        }
    }
}
