using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The server's word of the day, in one line.</summary>
public sealed class Tov_LineNotice : Component
{
    private const float Life = 10;

    public Text message;

    public void SetMessage(string msg)
    {
        message.Value = msg;
        After(Life, Node.Destroy);
    }
}
