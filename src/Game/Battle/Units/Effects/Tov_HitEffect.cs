using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The spark of a blow.</summary>
public sealed class Tov_HitEffect : Component
{
    /// <summary>The seconds for which the spark shows.</summary>
    private const float Life = 0.5f;

    /// <summary>The animation of the spark, which has several looks. Its number "hitType" chooses one.</summary>
    public Animator? anim;

    /// <summary>The pool to which the spark goes back. If it is empty, the spark is destroyed.</summary>
    [State]
    public string poolName = "";

    /// <summary>The number of looks.</summary>
    public int maxType;

    /// <summary>Shows the spark with one of its looks.</summary>
    public void Show()
    {
        anim?.SetNumber("hitType", Chance.Whole(0, maxType));
        StartRoutine(StartAnim());
    }

    private IEnumerator<Wait> StartAnim()
    {
        yield return Wait.Seconds(Life);
        Tov_Utility.Destroy(Node, poolName);
    }
}
