using System.Text;
using Hollin.TovRPG;

namespace ZenvoPlus;

/// <summary>Writes the bridge's calls and answers to the log, without the secrets in them.</summary>
public static class ZPUtils
{
    public static void Log(string msg) => Stagecraft.Log.Info(Wire.Mask(msg));

    public static void Log(string msg1, string jsonString) => Log($"{msg1}\n{ArrangeJSON(jsonString)}");

    public static void LogWarning(string msg) => Stagecraft.Log.Warn(Wire.Mask(msg));

    public static void LogError(string msg) => Stagecraft.Log.Error(Wire.Mask(msg));

    /// <summary>
    /// Breaks JSON into indented lines, so that it is easier to read. It never parses the text, since a failure may bring plain words instead of JSON. So
    /// commas and brackets inside the texts break the line too.
    /// </summary>
    public static string ArrangeJSON(string? jsonStr)
    {
        const int IndentOfLevel = 3;
        var arranged = new StringBuilder();
        int depth = 0;
        foreach (char letter in jsonStr ?? "")
        {
            switch (letter)
            {
                case '{' or '[':
                    arranged.Append(letter);
                    depth++;
                    BreakLine();
                    break;
                case '}' or ']':
                    depth--;
                    BreakLine();
                    arranged.Append(letter);
                    break;
                case ',':
                    arranged.Append(letter);
                    BreakLine();
                    break;
                default:
                    arranged.Append(letter);
                    break;
            }
        }

        return arranged.ToString();

        void BreakLine() => arranged.Append('\n').Append(' ', IndentOfLevel * Math.Max(0, depth));
    }
}
