using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The spark of a blow.</summary>
public sealed class Tov_HitEffect : Component
{
    private const float Life = 0.5f;

    /// <summary>Its number "hitType" chooses one of the looks.</summary>
    public Animator? anim;

    /// <summary>Where it goes back to; empty when it is destroyed.</summary>
    [State]
    public string poolName = "";

    /// <summary>Number of looks.</summary>
    public int maxType;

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
