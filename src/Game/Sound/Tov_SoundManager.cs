using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The game's sounds by the numbers of the sound list, and its music. It lives as long as the program.</summary>
public sealed class Tov_SoundManager : kAudioManager<Tov_SoundManager>
{
    /// <summary>A voice's kind stands behind five characters of its file name.</summary>
    private const int KindStart = 5;

    /// <summary>The scene calls <see cref="Init"/> once the content is in place; otherwise the manager does it when it starts.</summary>
    public bool sceneManager;

    /// <summary>The whole sound list, by which a hero's voice is found.</summary>
    [State]
    public List<NameToHero> nametohero = [];

    private bool isBeforeDownload;

    /// <summary>For the sounds of <see cref="PlayRarely"/>: the frame from which on each may be played again.</summary>
    private readonly Dictionary<SoundId, long> nextFrames = [];

    /// <summary>Plays a sound once.</summary>
    public static void Play(SoundId sound) => Instance.PlayAudio((int)sound, loop: false);

    /// <summary>Plays a sound that many may ask for, but only once in so many seconds.</summary>
    public static void PlayRarely(SoundId sound, float seconds)
    {
        Tov_SoundManager sounds = Instance;
        long frame = sounds.Stage.Clock.Frame;
        if (frame >= sounds.nextFrames.GetValueOrDefault(sound))
        {
            sounds.nextFrames[sound] = frame + (long)(seconds / Clock.FrameTime);
            Play(sound);
        }
    }

    /// <summary>Plays a tune of package "sound".</summary>
    /// <param name="name">Its name.</param>
    /// <param name="rests">While others play the tune waits, and then it goes on where it was.</param>
    public void PlayTune(string name, bool rests = false) => PlayMusic(Tov_AssetLoader.Instance.GetAssetFromFile<SoundClip>("sound", name), rests: rests);

    public override void Init()
    {
        base.Init();
        for (int i = 0; i < maxAudioSource && LoadAudio() is { } player; i++)
        {
            player.SetActive(false);
            loadAudio.AddLast(player);
        }

        Preferences preferences = Stage.Preferences;
        musicVolume = ReadVolume(preferences, PreferenceKey.MusicVolume);
        effectVolume = ReadVolume(preferences, PreferenceKey.EffectVolume);
        if (!preferences.Has(PreferenceKey.Vibration))
        {
            preferences.Set(PreferenceKey.Vibration, 1);
        }

        LoadList();
    }

    /// <summary>On the title the sounds come from the program's own packages, until the others are known to be whole.</summary>
    public void InitBeforeDownload()
    {
        isBeforeDownload = true;
        Init();
        isBeforeDownload = false;
    }

    public override Node? LoadAudio() => Open("sound")?.Get<Node>("AudioObject") is { } template ? Stage.Copy(template, Node) : null;

    /// <summary>Plays a hero's voice.</summary>
    /// <param name="filename">Its kind, such as "die".</param>
    /// <param name="size">Length of the kind.</param>
    /// <param name="info">The hero's model.</param>
    public void SoundPlayNameToHero(string filename, int size, string info)
    {
        foreach (NameToHero voice in nametohero)
        {
            if (voice.info == info && voice.filename.Length >= KindStart + size && voice.filename.AsSpan(KindStart, size).SequenceEqual(filename))
            {
                PlayAudio(voice.id, loop: false);
                return;
            }
        }
    }

    /// <summary>A hero cheers in the voice that it dies with.</summary>
    /// <param name="info">The hero's model.</param>
    public void Cheer(string info)
    {
        string? voice = nametohero.Find(voice => voice.info == info && voice.filename.Length >= KindStart)?.filename[..KindStart];
        if (voice != null && nametohero.Find(other => other.filename == voice + "cheer") is { } cheer)
        {
            PlayAudio(cheer.id, loop: false);
        }
    }

    protected override void OnCreated() => musicPlayer ??= Node.Add<SoundPlayer>();

    /// <summary>The back key is a press like any other, wherever it leads.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Stage.Input.Back)
        {
            Play(SoundId.Back);
        }
    }

    protected override void OnStarted()
    {
        Node.Root.SurvivesScenes = true;
        if (!sceneManager)
        {
            Init();
        }
    }

    /// <summary>A minimised window is silent, unless the player wants to hear it.</summary>
    protected override void OnBackground(bool away) => Stage.Sound.IsHushed = away && Stage.Preferences.GetInt(PreferenceKey.BackgroundSound) == 0;

    private static float ReadVolume(Preferences preferences, string key)
    {
        if (!preferences.Has(key))
        {
            preferences.Set(key, 1f);
        }

        return preferences.GetFloat(key);
    }

    private Package? Open(string name) => isBeforeDownload ? Stage.Packages.Open(name) : Tov_AssetLoader.Instance.LoadBundle(name);

    private void LoadList()
    {
        audioClips = [];
        nametohero = [];
        SoundList? list = Open("data")?.Get<SoundList>(nameof(SoundList));
        Package? clips = Open("sound");
        foreach (SoundList.Param row in list?.sheets.SelectMany(static sheet => sheet.list) ?? [])
        {
            audioClips[row.id] = new kAudioClip(() => clips?.Get<SoundClip>(row.filename)) { maxPlayCount = row.maxplay };
            nametohero.Add(new NameToHero(row.id, row.filename, row.info));
        }
    }

    /// <param name="id">Number of the sound.</param>
    /// <param name="filename">Its clip.</param>
    /// <param name="info">For voices the hero's model.</param>
    public sealed record NameToHero(int id, string filename, string info);
}

/// <summary>Plays a sound whenever its object is shown.</summary>
public sealed class Tov_SoundEvent : Component
{
    [SoundNumber]
    public int soundId;

    /// <summary>One of so many sounds, whose numbers follow each other.</summary>
    public int variants = 1;

    public bool loop;

    /// <summary>Seconds to wait before.</summary>
    public float activeDelay;

    protected override void OnEnabled()
    {
        if (activeDelay == 0)
        {
            Play();
        }
        else
        {
            After(activeDelay, Play);
        }
    }

    private void Play() => Tov_SoundManager.Instance.PlayAudio(soundId + Chance.Whole(0, variants), loop);
}
