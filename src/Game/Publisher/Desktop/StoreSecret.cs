using System.Security.Cryptography;
using System.Text;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The secret with which the desktop's store signs receipts, if the build has none of its own. Each data folder has one, which store and server share.
/// </summary>
public static class StoreSecret
{
    private const int Length = 64;

    private static readonly string OfThisRun = RandomNumberGenerator.GetHexString(Length);
    private static readonly Lock Gate = new();

    /// <summary>Without a folder, or with one that takes no file, the secret lasts as long as the program runs.</summary>
    public static string Of(string? folder)
    {
        if (folder == null)
        {
            return OfThisRun;
        }

        string file = Path.Combine(folder, "store.key");
        try
        {
            lock (Gate)
            {
                if (!File.Exists(file) || new FileInfo(file).Length != Length)
                {
                    SafeFile.Write(file, Encoding.ASCII.GetBytes(RandomNumberGenerator.GetHexString(Length)));
                }

                return File.ReadAllText(file);
            }
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{file} can't be kept: {fault.Message}");
            return OfThisRun;
        }
    }
}
