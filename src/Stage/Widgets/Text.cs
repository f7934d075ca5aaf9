using System.Numerics;

namespace Stagecraft;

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

internal static class Alignment
{
    /// <summary>How far something is moved to the right when there is more room than it needs.</summary>
    public static float Shift(this Align align, float room) => align switch
    {
        Align.Centre => room / 2,
        Align.Right => room,
        _ => 0,
    };
}

/// <summary>Writes a text on a widget's rectangle. Understands &lt;color=#rrggbb&gt; and &lt;size=n&gt;.</summary>
public sealed class Text : Graphic
{
    /// <summary>The smallest letters that everybody can read, in units of the design: 12 pixels in a window 1024 wide.</summary>
    public const float LeastSize = 15;

    private TextLayout? layout;

    /// <summary>The values for which the layout was made.</summary>
    private (string Value, string Style, float Size, Align Align, Vector2 Room, bool Wrap, float Shrink) made;

    public Text()
    {
        // Letters lie on buttons and lists, which want the pointer themselves.
        TakesPointer = false;

        // A text without a colour of its own has that of its style. So white with an alpha of 0 doesn't hide a text, but a FadeGroup does.
        Colour = Colour.Clear;
    }

    /// <summary>The text as it is set, with its marks.</summary>
    [Field]
    public string Value { get; set; } = "";

    /// <summary>What shows instead of the value while a number runs up to it, or null.</summary>
    public string? Meanwhile { get; set; }

    /// <summary>Name of a text style: face, size, colour, edge and shadow come from it. A colour of one's own replaces the style's.</summary>
    [Field]
    public string Style { get; set; } = "body";

    /// <summary>How the letters are painted: as the style says, until another material is set.</summary>
    public TextMaterial Material
    {
        get => field ?? StyleInUse.Material;
        set;
    }

    /// <summary>The size of the letters, or 0 for that of the style.</summary>
    [Field]
    public float FontSize { get; set; }

    [Field]
    public Align Align { get; set; } = Align.Left;

    [Field]
    public AlignUp AlignUp { get; set; } = AlignUp.Middle;

    [Field]
    public bool Wrap { get; set; }

    /// <summary>A text that is too long gets smaller, down to this part of its size, but not below <see cref="LeastSize"/>.</summary>
    [Field]
    public float ShrinkTo { get; set; } = 0.8f;

    /// <summary>Width and height of the text as it stands on its rectangle.</summary>
    public Vector2 TextSize => Layout.Size;

    /// <summary>Whether the text is too large for its rectangle, even at its smallest.</summary>
    public bool Overflows
    {
        get
        {
            // The height of a line includes the room above and below most letters, which may hang over.
            float emptyHeight = SizeInUse * 0.35f;
            const float Rounding = 1;
            return Value.Length > 0 && (Layout.Size.X > Room.X + Rounding || Layout.Size.Y > Room.Y + emptyHeight);
        }
    }

    internal TextStyle StyleInUse => TextStyles.Of(Stage)[Style];

    internal TextLayout Layout
    {
        get
        {
            (string, string, float, Align, Vector2, bool, float) wanted = (Meanwhile ?? Value, Style, FontSize, Align, Room, Wrap, ShrinkTo);
            if (layout == null || made != wanted)
            {
                made = wanted;
                float shrinkTo = Math.Max(ShrinkTo, LeastSize / SizeInUse);
                layout = TextLayout.Make(made.Value, StyleInUse, SizeInUse, new TextFrame(Room, Align, Wrap, shrinkTo));
            }

            return layout;
        }
    }

    /// <summary>The letters' colour: the text's own if it has one, else the material's.</summary>
    internal Colour InkInUse => Colour == Colour.Clear ? Material.Colour : Colour;

    /// <summary>The size of the letters before a text that is too long gets smaller.</summary>
    private float SizeInUse => FontSize > 0 ? FontSize : StyleInUse.Size;

    /// <summary>The width and height that the text may take. Without a rectangle there is no limit.</summary>
    private Vector2 Room => Node.Place?.ActualSize ?? new Vector2(float.PositiveInfinity);

    /// <summary>Makes what a player typed show as typed, also inside marked-up text.</summary>
    public static string Escape(string typed) => typed.Replace("<", "<" + MarkedText.Literal, StringComparison.Ordinal);

    /// <summary>The size that the text would like: in one line, or in lines of at most that width.</summary>
    public Vector2 PreferredSize(float maxWidth = float.PositiveInfinity) => SizeOf(Value, maxWidth);

    /// <summary>Whether the typeface, or the one that helps it out, has the sign.</summary>
    internal bool CanShow(System.Text.Rune sign) => StyleInUse.Advance(sign) > 0;

    /// <summary>How wide another text would be here, in one line.</summary>
    internal float WidthOf(string text) => SizeOf(text, float.PositiveInfinity).X;

    private Vector2 SizeOf(string text, float maxWidth)
    {
        var frame = new TextFrame(new Vector2(maxWidth, float.PositiveInfinity), Align, Wraps: float.IsFinite(maxWidth));
        return TextLayout.Make(text, StyleInUse, SizeInUse, frame).Size;
    }
}

/// <summary>Makes the rectangle as large as its text.</summary>
public sealed class FitText : Component
{
    [Field]
    public Text? Text { get; set; }

    /// <summary>The greatest width, at which the text goes on in another line. 0 is no limit.</summary>
    [Field]
    public float MaxWidth { get; set; }

    [Field]
    public Vector2 Padding { get; set; }

    public void Rebuild()
    {
        if ((Text ?? Get<Text>()) is { } text)
        {
            // A unit more than the text needs, so that no rounding breaks its last word off.
            Vector2 size = text.PreferredSize(MaxWidth > 0 ? MaxWidth - (Padding.X * 2) : float.PositiveInfinity) + Vector2.One;
            Node.UsePlace().SetActualSize(size + (Padding * 2));
        }
    }

    protected internal override void OnEnabled() => Rebuild();

    protected internal override void OnLateUpdate() => Rebuild();
}
