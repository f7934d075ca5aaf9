using Stagecraft;

// How loud the music and its drums are. Neither changes at once.
public abstract partial class kAudioManager<T>
{
    /// <summary>The seconds in which the music becomes softer or louder as a whole, in which its drums come in, and in which they fade out.</summary>
    private const float Swell = 0.8f, DrumsIn = 0.4f, DrumsOut = 2.5f;

    /// <summary>The part of its volume that the music keeps while a battle's result shows.</summary>
    private const float Softer = 0.5f;

    /// <summary>How loud the music is now, and how loud it is going to be, as parts of its usual volume.</summary>
    private float loudness = 1, loudnessGoal = 1;

    /// <summary>The part of the music's volume that the drums have now.</summary>
    private float drumLevel;

    /// <summary>Whether the drums are heard, if the tune has any.</summary>
    public bool DrumsPlay { get; set; }

    public void SetMusicVolume()
    {
        musicPlayer?.Volume = musicVolume * loudness;
        musicPlayer?.BesideVolume = musicVolume * loudness * drumLevel;
    }

    /// <summary>Brings the volumes of the music and of its drums a frame nearer to their goals.</summary>
    private void StepVolumes()
    {
        float drumGoal = DrumsPlay ? 1 : 0;
        if (loudness != loudnessGoal || drumLevel != drumGoal)
        {
            loudness = Approach(loudness, loudnessGoal, Swell);
            drumLevel = Approach(drumLevel, drumGoal, DrumsPlay ? DrumsIn : DrumsOut);
            SetMusicVolume();
        }
    }

    /// <param name="seconds">The seconds that the whole way from 0 to 1 takes.</param>
    private static float Approach(float value, float goal, float seconds)
    {
        float step = Clock.FrameTime / seconds;
        return value + Math.Clamp(goal - value, -step, step);
    }
}
