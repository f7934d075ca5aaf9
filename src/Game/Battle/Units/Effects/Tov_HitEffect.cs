using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The spark of a blow.</summary>
public sealed class Tov_HitEffect : Component
{
    private const float Life = 0.5f;

    /// <summary>Plays one of several looks, which its number "hitType" chooses.</summary>
    public Animator? anim;

    /// <summary>The pool to which it goes back; empty when it is destroyed instead.</summary>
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
