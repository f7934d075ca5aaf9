namespace Stagecraft;

/// <summary>
/// A sound that plays. The stage's thread says what shall become of it, and the thread of the <see cref="SoundMixer"/> does it.
/// </summary>
/// <param name="clip">The sound.</param>
/// <param name="beside">A tune as long as the clip, which runs in step with it; or null.</param>
/// <param name="loop">Whether the sound begins anew until it is stopped.</param>
/// <param name="wake">Tells the mixer that there is something to do.</param>
internal sealed class Voice(SoundClip clip, SoundClip? beside, bool loop, Action wake) : IDisposable
{
    /// <summary>The shortest fade in seconds. A sound that ends any faster clicks.</summary>
    private const float ShortestFade = 0.03f;

    /// <summary>The blocks of a tune that are decoded ahead, and those with which it begins. Each lasts for a tenth of a second.</summary>
    private const int BlocksAhead = 10, BlocksAtStart = 3;

    private volatile Wish wish = new(Aim.Play, ShortestFade);

    // Only the mixer's thread uses the fields below.

    /// <summary>The sources of the clip and of the one beside it. There are none before the sound begins.</summary>
    private readonly List<Source> sources = [];

    /// <summary>The present volume of the fade, from 0 to 1.</summary>
    private float fade = 1;

    /// <summary>The share of its volume that the voice has left in a crowd of others.</summary>
    private float share = 1;
    private bool hasPlayed, isPaused;

    /// <summary>Where a fade leads.</summary>
    private enum Aim
    {
        /// <summary>The voice fades in, and plays on.</summary>
        Play,

        /// <summary>The voice fades out, and then waits for <see cref="Resume"/>.</summary>
        Wait,

        /// <summary>The voice fades out, and is gone then.</summary>
        End,
    }

    public SoundClip Clip => clip;

    public bool Loops => loop;

    public bool IsMusic => loop && clip.IsTune;

    /// <summary>The volumes of the clip and of the one beside it, from 0 to 1.</summary>
    public float Volume { get; set; }

    public float BesideVolume { get; set; }

    public bool HasBegun => sources.Count > 0;

    /// <summary>Whether the voice is an effect that is heard. Nothing makes room for effects that the player has turned off.</summary>
    public bool IsHeardEffect => HasBegun && !loop && Volume > 0;

    /// <summary>Whether the sound has been heard to its end or was stopped.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>Whether nothing happens until somebody wants something else.</summary>
    public bool IsAtRest => wish.Aim == Aim.Wait && (isPaused || !HasBegun);

    /// <summary>Whether the sound was stopped or paused before anybody has heard it.</summary>
    public bool IsHeldBack => !HasBegun && wish.Aim != Aim.Play;

    /// <summary>Fades out in so many seconds and is gone.</summary>
    public void Stop(float seconds) => FadeTo(Aim.End, seconds);

    /// <summary>Fades out in so many seconds and waits for <see cref="Resume"/>.</summary>
    public void Pause(float seconds) => FadeTo(Aim.Wait, seconds);

    /// <summary>Goes on where it was paused, and fades in in so many seconds.</summary>
    public void Resume(float seconds) => FadeTo(Aim.Play, seconds);

    /// <param name="open">Makes the source that plays a clip.</param>
    /// <param name="crowdShare">The part of its volume that the voice keeps in the crowd.</param>
    public void Begin(Func<SoundClip, Source> open, float crowdShare)
    {
        share = crowdShare;
        sources.Add(open(clip));
        if (beside != null)
        {
            sources.Add(open(beside));
        }
    }

    /// <summary>Goes on with the fade, sets the volume, and keeps the sound going. A voice that has faded out waits or ends.</summary>
    /// <param name="passed">Seconds since the last time.</param>
    /// <param name="gain">The volume of the mixer.</param>
    public void Advance(float passed, float gain)
    {
        (Aim aim, float seconds) = wish;
        bool wasSilent = fade == 0;
        float step = passed / seconds;
        fade = aim == Aim.Play ? Math.Min(1, fade + step) : Math.Max(0, fade - step);
        if (!HasBegun)
        {
            // Nobody has heard it yet, so there is nothing to fade.
            fade = 1;
            HasEnded = aim == Aim.End;
            return;
        }

        sources[0].SetGain(Math.Clamp(Volume * share * fade * gain, 0, 1));
        if (sources.Count > 1)
        {
            sources[1].SetGain(Math.Clamp(BesideVolume * share * fade * gain, 0, 1));
        }

        if (aim == Aim.Play || !wasSilent)
        {
            // The card also needs a moment to fade, so nothing stops in the round in which its volume becomes 0.
            Continue();
        }
        else if (aim == Aim.End)
        {
            HasEnded = true;
        }
        else if (!isPaused)
        {
            isPaused = true;
            int[] ids = [.. sources.Select(static source => source.Id)];
            OpenAl.Pause(ids.Length, ids);
        }
    }

    public void Dispose()
    {
        sources.ForEach(static source => source.Dispose());
        sources.Clear();
    }

    private void FadeTo(Aim aim, float seconds)
    {
        wish = new Wish(aim, Math.Max(seconds, ShortestFade));
        wake();
    }

    /// <summary>Lets the sources play, and looks whether the sound is over.</summary>
    private void Continue()
    {
        if (isPaused)
        {
            isPaused = false;
            Play(sources.Where(static source => !source.IsStill));
        }

        if (clip.IsTune)
        {
            ContinueTune();
        }
        else if (sources[0].IsStill)
        {
            // A repeating effect has no end. If it stands still, the sound card was lost, and it begins anew.
            HasEnded = hasPlayed && !loop;
            if (!HasEnded)
            {
                hasPlayed = true;
                Play(sources);
            }
        }
    }

    /// <summary>Decodes what comes next. If that was late, the tune has waited and goes on now.</summary>
    private void ContinueTune()
    {
        int stillCount = sources.Count(static source => source.IsStill);
        if (stillCount == 1 && sources.Count == 2)
        {
            // The other tune runs out of blocks too in a moment. Then both go on together, so that they stay in step.
            return;
        }

        int heard = sources.Min(static source => source.Heard);
        sources.ForEach(source => source.Drop(heard));
        int old = sources[0].Waiting;

        // A tune that stands still gets a few blocks at once, so that it isn't late again soon.
        for (int i = stillCount > 0 ? BlocksAtStart : 1; i > 0 && sources[0].Waiting < BlocksAhead; i--)
        {
            sources.ForEach(static source => source.AddBlock());
        }

        bool isAnyNew = sources[0].Waiting > old;
        if (sources.TrueForAll(static source => source.IsStill) && isAnyNew)
        {
            // It may have run out of blocks only now, so those before the new ones have been heard too.
            sources.ForEach(source => source.Drop(old));
            Play(sources);
        }
        else
        {
            HasEnded = sources[0].IsOver && sources[0].IsStill;
        }
    }

    /// <summary>Lets sources play from the same sample on.</summary>
    private static void Play(IEnumerable<Source> sources)
    {
        int[] ids = [.. sources.Select(static source => source.Id)];
        OpenAl.Play(ids.Length, ids);
    }

    /// <summary>What shall become of the voice, and in how many seconds. Both change at once.</summary>
    private sealed record Wish(Aim Aim, float Seconds);
}
