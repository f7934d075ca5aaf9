namespace Stagecraft;

/// <summary>What all visible widgets share.</summary>
public abstract class Graphic : Component
{
    [Field]
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>Whether the widget takes the pointer, so that nothing under it gets it.</summary>
    [Field]
    public bool TakesPointer { get; set; } = true;
}

/// <summary>Fades its object with everything below it.</summary>
public sealed class FadeGroup : Component
{
    /// <summary>What is fainter than this counts as hidden.</summary>
    internal const float Faintest = 0.05f;

    [Field]
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the widgets below may take the pointer.</summary>
    [Field]
    public bool TakesPointer { get; set; } = true;
}

/// <summary>Takes the pointer without showing anything: a larger press area, or a blocker over the whole screen.</summary>
public sealed class ClearArea : Graphic;
