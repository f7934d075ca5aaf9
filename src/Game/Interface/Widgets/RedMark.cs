using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Switches red marks, which tell the player that something waits behind a button. Their template is <c>interface/badge</c>.</summary>
public static class RedMark
{
    /// <summary>The usual width of a mark, and the one for a number with three digits.</summary>
    private const float Width = 28, LargeWidth = 38;

    /// <summary>Shows the mark with the number on it, or hides it when the number is 0.</summary>
    public static void Show(Node mark, int count)
    {
        mark.SetActive(count > 0);
        if (mark.GetBelow<Text>() is { } number)
        {
            number.Value = count.ToString(CultureInfo.InvariantCulture);
            Place place = mark.UsePlace();
            place.Size = place.Size with { X = count > 99 ? LargeWidth : Width };
        }
    }

    public static void Hide(params ReadOnlySpan<Node> marks)
    {
        foreach (Node mark in marks)
        {
            mark.SetActive(false);
        }
    }
}
