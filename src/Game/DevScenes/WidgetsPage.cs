using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page with every shared widget. It counts what the player does.</summary>
public sealed class WidgetsPage : Component
{
    public Text counter;

    public InputField field;

    public Slider volume;

    /// <summary>Shows what was typed last, or where the slider stands.</summary>
    public Text answer;

    private int count;

    public void Count() => counter.Value = (++count).ToString(CultureInfo.InvariantCulture);

    public void Typed() => answer.Value = Text.Escape(field.Value);

    public void Turned() => answer.Value = volume.Value.ToString("0 %", CultureInfo.InvariantCulture);

    public void Close() => Node.Destroy();
}
