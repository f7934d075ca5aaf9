using Hollin.TovRPG;
using Stagecraft;

namespace Playtest;

/// <summary>Stands between a client and its server, and can lose answers. Then the server has done what was asked, and the client never hears of it.</summary>
internal sealed class Wiretap : Component
{
    /// <summary>Decides for each request, by its page, whether its answer gets lost.</summary>
    public Func<string, bool> Loses { get; set; } = static _ => false;

    /// <summary>The pages that were asked, in their order.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>Listens to a client from now on, until its program ends. A client can have only one wiretap: a second one would hear nothing.</summary>
    public static Wiretap On(Stage client)
    {
        Node node = client.Create("wiretap");
        node.SurvivesScenes = true;
        return node.Add<Wiretap>();
    }

    /// <summary>Loses the first answer to one kind of request, with a wiretap of its own.</summary>
    public static void LoseFirst(Stage client, string page)
    {
        Wiretap line = On(client);
        line.Loses = asked => asked == page && !line.Asked.Contains(page);
    }

    protected override void OnUpdate()
    {
        if (Tov_Network.InstanceOrNone is { } network && network.netQueue.Any(static request => request is not Tapped))
        {
            network.netQueue = new(network.netQueue.Select(request => request as Tapped ?? Tap(request)));
        }
    }

    private Tapped Tap(Tov_NetProtocol request)
    {
        bool isLost = Loses(request.page);
        Asked.Add(request.page);
        return new Tapped(request, isLost) { dataString = request.dataString };
    }

    private sealed class Tapped(Tov_NetProtocol request, bool isLost) : Tov_NetProtocol(request.page)
    {
        protected override object? requestData => null;

        public override void Result(int ok, string text) => request.Result(isLost ? 0 : ok, text);
    }
}
