using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The turning sign that keeps touches off all screens and popups while the game waits. It stays until everybody who holds it has let go, and it ends
/// with its scene. The back key still closes popups meanwhile, but not one that waits for an answer itself. <see cref="Asking.Ask"/> holds the sign by itself.
/// </summary>
public sealed class BusySign : kISingleton<BusySign>
{
    private readonly HashSet<Holder> holders = [];

    /// <summary>The sign's picture and the area that takes the touches. They are made when they are first needed.</summary>
    public Node? Cover { get; private set; }

    public static bool IsShown => InstanceOrNone is { holders.Count: > 0 };

    /// <summary>Shows the sign until the result is disposed. Disposing twice does no harm.</summary>
    public static IDisposable Hold()
    {
        BusySign sign = Instance;
        var holder = new Holder(sign);
        sign.holders.Add(holder);
        sign.Cover ??= Tov_AssetLoader.Instance.InstantiateFromFile("interface", "BusySign", sign.Node);
        sign.Cover?.SetActive(true);
        return holder;
    }

    private sealed class Holder(BusySign sign) : IDisposable
    {
        public void Dispose()
        {
            bool wasLast = sign.holders.Remove(this) && sign.holders.Count == 0;
            if (wasLast && sign.Cover.Exists())
            {
                sign.Cover.SetActive(false);
            }
        }
    }
}
