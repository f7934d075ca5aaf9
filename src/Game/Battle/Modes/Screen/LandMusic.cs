using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A land's own tune, and that of the boss who is at home there. It stands beside the map.</summary>
public sealed class LandMusic : Component
{
    public SoundClip tune;

    /// <summary>Takes over when the boss steps on stage.</summary>
    public SoundClip? boss;

    protected override void OnUpdate()
    {
        if (boss != null && Tov_EventManager.Instance.GetEvent("BossEvent") is { isEnable: false })
        {
            Tov_SoundManager.Instance.PlayMusic(boss);
            boss = null;
        }
    }
}
