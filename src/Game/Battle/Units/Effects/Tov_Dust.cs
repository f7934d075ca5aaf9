using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A puff of dust.</summary>
public sealed class Tov_Dust : Component
{
    public const string Pool = "Dust";

    /// <summary>The seconds for which the puff shows.</summary>
    private const float Life = 2;

    /// <summary>Reserved: nothing uses it.</summary>
    public Animator? anim => Node.GetBelow<Animator>();

    protected override void OnEnabled() => StartRoutine(DestroyDust());

    private IEnumerator<Wait> DestroyDust()
    {
        yield return Wait.Seconds(Life);
        Tov_Utility.Destroy(Node, Pool);
    }
}
