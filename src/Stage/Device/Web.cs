using System.Net;
using System.Net.NetworkInformation;

namespace Stagecraft;

/// <summary>The way to web servers. One on this machine needs no network and never goes through a proxy.</summary>
public static class Web
{
    /// <summary>A client without a time-out. Whoever uses it says how long each request may take.</summary>
    public static HttpClient NewClient() => new(new SocketsHttpHandler { Proxy = new OutsideProxy() }) { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>
    /// How a server can be reached. On a computer any network counts as <see cref="Reach.Unmetered"/>, never as the mobile one that costs money. A server on
    /// this machine needs none.
    /// </summary>
    public static Reach ReachOf(string address)
    {
        bool isOnThisMachine = Uri.TryCreate(address, UriKind.Absolute, out Uri? server) && server.IsLoopback;
        return isOnThisMachine || NetworkInterface.GetIsNetworkAvailable() ? Reach.Unmetered : Reach.None;
    }

    /// <summary>The system's proxy, for other machines only.</summary>
    private sealed class OutsideProxy : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => HttpClient.DefaultProxy.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
