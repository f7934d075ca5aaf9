using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A notice from the server in one line, which goes by itself.</summary>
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
