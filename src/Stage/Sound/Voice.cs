using Microsoft.Xna.Framework.Audio;

namespace Stagecraft;

/// <summary>A sound that plays, or that will as soon as it is made.</summary>
/// <param name="clip">The sound.</param>
/// <param name="beside">A clip that begins in the same frame, so the voice waits until both are made; or null.</param>
/// <param name="loop">Whether the sound begins anew until it is stopped.</param>
internal sealed class Voice(SoundClip clip, SoundClip? beside, bool loop) : IDisposable
{
    /// <summary>The shortest fade in seconds. A sound that ends any faster clicks.</summary>
    private const float ShortestFade = 0.03f;

    private SoundEffectInstance? instance;
    private Aim aim;

    /// <summary>The present volume of the fade, from 0 to 1, and its change in a second.</summary>
    private float fade = 1, fadeSpeed;

    /// <summary>The share of its volume that the voice has left in a crowd of others.</summary>
    private float share = 1;
    private bool isStopped;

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

    public SoundClip? Beside => beside;

    public bool Loops => loop;

    public bool IsMusic => loop && clip.IsTune;

    public bool HasBegun => instance != null;

    /// <summary>Whether the voice is an effect that is heard. Nothing makes room for effects that the player has turned off.</summary>
    public bool IsHeardEffect => HasBegun && !loop && Volume > 0;

    /// <summary>Whether the sound has been heard to its end or was stopped.</summary>
    public bool HasEnded => isStopped || instance is { State: SoundState.Stopped };

    public float Volume { get; set; }

    /// <param name="effect">The finished sound.</param>
    /// <param name="share">The part of its volume that it keeps in the crowd.</param>
    public void Begin(SoundEffect effect, float share)
    {
        this.share = share;
        instance = effect.CreateInstance();
        instance.IsLooped = loop;
        instance.Volume = 0; // until Mix sets it
        instance.Play();
    }

    /// <summary>Fades out in so many seconds and is gone.</summary>
    public void Stop(float seconds) => FadeTo(Aim.End, seconds);

    /// <summary>Fades out in so many seconds and waits for <see cref="Resume"/>.</summary>
    public void Pause(float seconds) => FadeTo(Aim.Wait, seconds);

    /// <summary>Goes on where it was paused, and fades in in so many seconds.</summary>
    public void Resume(float seconds)
    {
        FadeTo(Aim.Play, seconds);
        if (instance?.State == SoundState.Paused)
        {
            instance.Resume();
        }
    }

    /// <summary>Goes on with the fade and sets the volume. A voice that has faded out waits or ends.</summary>
    /// <param name="passed">Seconds since the last frame.</param>
    /// <param name="gain">The volume of the desk.</param>
    public void Mix(float passed, float gain)
    {
        float step = passed * fadeSpeed;
        fade = aim == Aim.Play ? Math.Min(1, fade + step) : Math.Max(0, fade - step);
        instance?.Volume = Math.Clamp(Volume * share * fade * gain, 0, 1);
        if (aim == Aim.Play || fade > 0)
        {
            return;
        }

        if (aim == Aim.End)
        {
            isStopped = true;
            instance?.Stop();
        }
        else if (instance?.State == SoundState.Playing)
        {
            instance.Pause();
        }
    }

    public void Dispose() => instance?.Dispose();

    private void FadeTo(Aim next, float seconds)
    {
        aim = next;
        fadeSpeed = 1 / Math.Max(seconds, ShortestFade);
        if (instance == null)
        {
            // Nobody has heard it yet, so there is nothing to fade.
            fade = aim == Aim.Play ? 1 : 0;
            isStopped |= aim == Aim.End;
        }
    }
}
