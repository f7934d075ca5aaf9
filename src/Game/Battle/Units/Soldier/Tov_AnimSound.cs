using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Plays the sounds that clips name.</summary>
public class Tov_AnimSound : Component
{
    /// <summary>The sound that <see cref="SoundPlayOnce"/> has played last.</summary>
    [State]
    public int audioId;

    /// <summary>Plays a sound by its number in the table of sounds.</summary>
    public void SoundPlay(int id) => Tov_SoundManager.Instance.PlayAudio(id, loop: false);

    /// <summary>Plays a sound, unless it is the one that was played last. Reserved: nothing calls it.</summary>
    public void SoundPlayOnce(int id)
    {
        if (id != audioId)
        {
            SoundPlay(id);
            audioId = id;
        }
    }

    /// <summary>Plays one of several sounds whose numbers follow each other.</summary>
    /// <param name="values"><c>Number</c> is that of the first sound, and <c>Whole</c> says how many there are.</param>
    public void SoundPlayRandom(EventValues values) => SoundPlay((int)values.Number + Chance.Whole(0, values.Whole));
}
