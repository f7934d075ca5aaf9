using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A bubble over a unit.</summary>
public sealed class Tov_BubbleObject : Component
{
    [State]
    public Node? target;

    public void SetObject(int animType, int showTime)
    {
    }

    public void SetObject(string msg, int animType, int showTime)
    {
    }

    public void SetEventObject()
    {
    }

    public void SetEventObject(int num)
    {
    }

    public void SetEnemyBubble()
    {
    }
}
