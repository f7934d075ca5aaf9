using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Switches red marks, which tell the player that something waits behind a button. Their template is <c>interface/badge</c>.</summary>
public static class RedMark
{
    /// <summary>Shows the mark with the number on it, or hides it when the number is 0.</summary>
    public static void Show(Node mark, int count)
    {
        mark.SetActive(count > 0);
        if (mark.GetBelow<Text>() is { } number)
        {
            number.Value = count.ToString(CultureInfo.InvariantCulture);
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
