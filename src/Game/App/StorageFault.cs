using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Why files of the player can't be written. A full disk is named only if the disk is full.</summary>
public static class StorageFault
{
    /// <summary>The room in bytes that a save needs, and a download with all that is unpacked from it.</summary>
    private const long RoomForSave = 1 << 20, RoomForDownload = 300 << 20;

    /// <summary>The message that tells why the game can't save, and where.</summary>
    public static Mishap OfSave(Stage stage) =>
        new(HasRoom(stage, RoomForSave) ? "NET_NOT_STORED" : "NET_DISK_FULL", Value: Text.Escape(stage.Setup.DataFolder ?? ""));

    /// <summary>The key of the text that tells why a download can't be kept.</summary>
    public static string TextOfDownload(Stage stage) => HasRoom(stage, RoomForDownload) ? "title_download_locked" : "title_download_unsaved";

    private static bool HasRoom(Stage stage, long bytes)
    {
        try
        {
            return stage.Setup.DataFolder is not { } folder || new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace >= bytes;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or ArgumentException)
        {
            // The drive is gone, or it is one of another machine.
            return true;
        }
    }
}
