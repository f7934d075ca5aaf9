using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Begins an opening that is nothing but its story.</summary>
public sealed class IntroStart : Component, ISceneStart
{
    public Node synopsis;

    public void Init() => synopsis.SetActive(true);
}
