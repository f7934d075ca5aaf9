using Stagecraft;

namespace Tests.Content;

/// <summary>Stands for a screen of the game in templates of tests.</summary>
public sealed class TestPage : Component
{
    public Text? title;

    public Node? first;

    public List<Button> buttons = [];

    public void Open(int page, Node from) => Log.Info($"{page} {from.Name}");

    public void Close() => Log.Info("closed");
}

/// <summary>A component that can't do without its fields.</summary>
public sealed class TestCard : Component
{
    public Text name = null!;

    public Sprite? picture;

    [State]
    public Node shown = null!;

    public TestPart part = new();

    public void Strike() => Log.Info("struck");
}

/// <summary>A record inside a component. It can't do without its field either.</summary>
[Record]
public sealed class TestPart
{
    public Node place = null!;
}
