using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The game's sounds by the numbers of the sound list, and its music. It lives as long as the program.</summary>
public sealed class Tov_SoundManager : kAudioManager<Tov_SoundManager>
{
    /// <summary>A voice's kind stands behind five characters of its file name.</summary>
    private const int KindStart = 5;

    /// <summary>Somebody else calls <see cref="Init"/> once the content is in place.</summary>
    public bool sceneManager;

    [State]
    public List<NameToHero> nametohero = [];

    /// <summary>Plays a sound once.</summary>
    public static void Play(SoundId sound) => Instance.PlayAudio((int)sound, loop: false);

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

    public override Node? LoadAudio() => Tov_AssetLoader.Instance.InstantiateFromFile("sound", "AudioObject", Node);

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
                PlayAudio(voice.id, false);
                return;
            }
        }
    }

    protected override void OnCreated() => musicPlayer ??= Node.Add<SoundPlayer>();

    protected override void OnStarted()
    {
        Node.Root.SurvivesScenes = true;
        if (!sceneManager)
        {
            Init();
        }
    }

    private static float ReadVolume(Preferences preferences, string key)
    {
        if (!preferences.Has(key))
        {
            preferences.Set(key, 1f);
        }

        return preferences.GetFloat(key);
    }

    private void LoadList()
    {
        audioClips = [];
        nametohero = [];
        SoundList? list = Tov_AssetLoader.Instance.GetScriptableFromFile<SoundList>("data", nameof(SoundList));
        foreach (SoundList.Param row in list?.sheets.SelectMany(static sheet => sheet.list) ?? [])
        {
            audioClips[row.id] = new kAudioClip(() => Tov_AssetLoader.Instance.GetAssetFromFile<SoundClip>("sound", row.filename)) { maxPlayCount = row.maxplay };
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
