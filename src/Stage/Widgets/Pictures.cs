using System.Numerics;

namespace Stagecraft;

/// <summary>What all visible widgets share.</summary>
public abstract class Graphic : Component
{
    [Field]
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>Takes the pointer, so that nothing below gets it.</summary>
    [Field]
    public bool TakesPointer { get; set; } = true;
}

public enum FillWay
{
    None,
    Right,
    Left,
    Up,
    Down,

    /// <summary>Clockwise from the top.</summary>
    Round,
}

/// <summary>Shows a sprite on a widget's rectangle.</summary>
public sealed class Picture : Graphic
{
    [Field]
    public Sprite? Sprite { get; set; }

    [Field]
    public bool IsGrey { get; set; }

    /// <summary>Keeps the sprite's proportions inside the rectangle.</summary>
    [Field]
    public bool KeepsShape { get; set; }

    [Field]
    public FillWay FillWay { get; set; }

    /// <summary>The part that shows, 0 to 1, when there is a way to fill.</summary>
    [Field]
    public float Fill { get; set; } = 1;

    /// <summary>Makes the rectangle as large as the sprite.</summary>
    public void UseSpriteSize()
    {
        if (Sprite != null)
        {
            Node.UsePlace().SetActualSize(Sprite.Size);
        }
    }
}

public enum Align
{
    Left,
    Centre,
    Right,
}

public enum AlignUp
{
    Top,
    Middle,
    Bottom,
}

/// <summary>Writes a text on a widget's rectangle. Understands &lt;color=#rrggbb&gt; and &lt;size=n&gt;.</summary>
public sealed class Text : Graphic
{
    /// <summary>The text as it is set, with its marks.</summary>
    [Field]
    public string Value { get; set; } = "";

    /// <summary>Name of a text style: face, size, outline and shadow come from it.</summary>
    [Field]
    public string Style { get; set; } = "body";

    /// <summary>0 takes the style's.</summary>
    [Field]
    public float FontSize { get; set; }

    [Field]
    public Align Align { get; set; } = Align.Left;

    [Field]
    public AlignUp AlignUp { get; set; } = AlignUp.Middle;

    [Field]
    public bool Wrap { get; set; }

    /// <summary>A text that is too long gets smaller, down to this part of its size.</summary>
    [Field]
    public float ShrinkTo { get; set; } = 0.8f;

    /// <summary>Makes what a player typed show as typed, also inside marked-up text.</summary>
    public static string Escape(string typed) => typed.Replace("<", "<\u200B", StringComparison.Ordinal);
}

/// <summary>Fades everything below it.</summary>
public sealed class FadeGroup : Component
{
    [Field]
    public float Alpha { get; set; } = 1;

    /// <summary>When false nothing below takes the pointer.</summary>
    [Field]
    public bool TakesPointer { get; set; } = true;
}
