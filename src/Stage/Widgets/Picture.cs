namespace Stagecraft;

/// <summary>The direction in which a picture fills.</summary>
public enum FillWay
{
    None,
    Right,
    Left,
    Up,
}

/// <summary>
/// Shows a sprite on a widget's rectangle; one with borders keeps its corners. Without a sprite it is a plain area of its colour. Of
/// <see cref="KeepsShape"/>, <see cref="Covers"/> and <see cref="Repeats"/>, a template sets one at most.
/// </summary>
public sealed class Picture : Graphic
{
    [Field]
    public Sprite? Sprite { get; set; }

    [Field]
    public bool IsGrey { get; set; }

    [Field]
    public bool FlipX { get; set; }

    /// <summary>Whether the sprite keeps its proportions inside the rectangle.</summary>
    [Field]
    public bool KeepsShape { get; set; }

    /// <summary>Whether the sprite covers the rectangle in its own proportions. What would hang over the edges is cut off.</summary>
    [Field]
    public bool Covers { get; set; }

    /// <summary>Whether the sprite is repeated at its own size over the rectangle.</summary>
    [Field]
    public bool Repeats { get; set; }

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
