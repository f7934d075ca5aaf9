using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Plays the sounds that clips name.</summary>
public class Tov_AnimSound : Component
{
    /// <summary>The last one that was played once.</summary>
    [State]
    public int audioId;

    public void SoundPlay(int id) => Tov_SoundManager.Instance.PlayAudio(id, loop: false);

    /// <summary>The same sound again stays silent.</summary>
    public void SoundPlayOnce(int id)
    {
        if (id != audioId)
        {
            SoundPlay(id);
            audioId = id;
        }
    }

    /// <summary>One of some that follow each other.</summary>
    /// <param name="values">The first one as number, their count as whole number.</param>
    public void SoundPlayRandom(EventValues values) => SoundPlay((int)values.Number + Chance.Whole(0, values.Whole));
}
