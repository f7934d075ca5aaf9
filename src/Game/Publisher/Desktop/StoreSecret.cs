using System.Security.Cryptography;

namespace Hollin.TovRPG;

/// <summary>
/// The secret with which the desktop's store signs receipts, if the build has none of its own. The store writes a receipt only when it hands out an order, so
/// the secret needn't outlive the program, in which game and server run together.
/// </summary>
public static class StoreSecret
{
    public static string OfThisRun { get; } = RandomNumberGenerator.GetHexString(64);
}
