using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells the player that the last fight has changed the tier.</summary>
public sealed class Tov_PvpTierUp : Component
{
    public Node tierMarkPos;
    public Text tierName;
    public SoundId sound = SoundId.JingleReward;

    public void SetInfo(int tier)
    {
        Node.SetActive(true);
        ArenaTier.ShowMark(tierMarkPos, tier);
        tierName.Value = ArenaTier.Name(tier);
        Tov_SoundManager.Play(sound);
    }

    public void Close() => Node.SetActive(false);
}
