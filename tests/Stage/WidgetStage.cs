using System.Numerics;
using Stagecraft;

namespace Tests.StageTests;

/// <summary>A stage with a canvas for widgets, which are placed from the middle of the screen.</summary>
internal sealed class WidgetStage : IDisposable
{
    public WidgetStage()
    {
        Canvas = Stage.Create("canvas");
        Canvas.Add<Canvas>();
    }

    public Stage Stage { get; } = new(new StageSetup { Seed = 1 });

    public Node Canvas { get; }

    /// <summary>The names of the buttons that were pressed, and whatever else a test notes.</summary>
    public List<string> Notes { get; } = [];

    /// <summary>A point of the screen, from its middle.</summary>
    public static Vector2 At(float x, float y) => new(640 + x, 360 + y);

    public Node Add(string name, Vector2 at, Vector2 size, Node? parent = null)
    {
        Node node = Stage.Create(name, parent ?? Canvas);
        node.UsePlace().Size = size;
        node.Place!.Position = at;
        return node;
    }

    /// <summary>Adds a button that notes its name when it is pressed.</summary>
    public Button AddButton(string name, Vector2 at, Vector2 size, Node? parent = null)
    {
        Node node = Add(name, at, size, parent);
        node.Add<Picture>();
        Button button = node.Add<Button>();
        button.Click.Add(() => Notes.Add(name));
        return button;
    }

    /// <summary>Presses as soon as a press there counts.</summary>
    public void Tap(Vector2 point)
    {
        Stage.RunUntil(() => !Stage.Input.IsSettling(point));
        TapAtOnce(point);
    }

    /// <summary>Presses now, whether or not that counts.</summary>
    public void TapAtOnce(Vector2 point)
    {
        Stage.Input.PointerDown(point);
        Stage.Input.PointerUp(point);
        Stage.RunFrame();
        Stage.RunFrame();
    }

    public void Dispose() => Stage.Dispose();
}
