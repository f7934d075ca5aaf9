using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The game's sounds by the numbers of the sound list, and its music. It lives as long as the program.</summary>
public sealed class Tov_SoundManager : kAudioManager<Tov_SoundManager>
{
    /// <summary>
    /// The place in a voice's file name at which the occasion begins: before it stand the voice's four letters and a hyphen, as in "lads-cheer".
    /// </summary>
    private const int KindStart = 5;

    /// <summary>Whether the scene calls <see cref="Init"/> once the content is there. Otherwise the manager does so when it starts.</summary>
    public bool sceneManager;

    /// <summary>The whole sound list, by which a hero's voice is found.</summary>
    [State]
    public List<NameToHero> nametohero = [];

    private bool isBeforeDownload;

    /// <summary>The frame from which on each sound of <see cref="PlayRarely"/> may be played again.</summary>
    private readonly Dictionary<SoundId, long> nextFrames = [];

    /// <summary>Plays a sound once.</summary>
    public static void Play(SoundId sound) => Instance.PlayAudio((int)sound, loop: false);

    /// <summary>Plays a sound only once in the given time, however many callers ask for it.</summary>
    public static void PlayRarely(SoundId sound, float seconds)
    {
        Tov_SoundManager sounds = Instance;
        long frame = sounds.Stage.Clock.Frame;
        if (frame >= sounds.nextFrames.GetValueOrDefault(sound))
        {
            sounds.nextFrames[sound] = frame + (long)MathF.Round(seconds * Clock.FramesPerSecond);
            Play(sound);
        }
    }

    /// <summary>Plays a tune of package "sound".</summary>
    /// <param name="name">The tune's name.</param>
    /// <param name="rests">Whether the tune waits while others play, and then goes on where it was.</param>
    public void PlayTune(string name, bool rests = false) => PlayMusic(Tov_AssetLoader.Instance.GetAssetFromFile<SoundClip>("sound", name), rests: rests);

    public override void Init()
    {
        base.Init();
        for (int i = 0; i < maxAudioSource; i++)
        {
            if (LoadAudio() is not { } player)
            {
                break;
            }

            player.SetActive(false);
            loadAudio.AddLast(player);
        }

        SetUsualOptions(Stage.Preferences);
        musicVolume = Stage.Preferences.GetFloat(PreferenceKey.MusicVolume);
        effectVolume = Stage.Preferences.GetFloat(PreferenceKey.EffectVolume);
        LoadList();
    }

    /// <summary>Loads the sounds of the program's own packages for the title, where nobody knows yet whether the downloaded ones are whole.</summary>
    public void InitBeforeDownload()
    {
        isBeforeDownload = true;
        Init();
        isBeforeDownload = false;
    }

    public override Node? LoadAudio() => Open("sound")?.Get<Node>("AudioObject") is { } template ? Stage.Copy(template, Node) : null;

    /// <summary>Plays what a hero says on an occasion.</summary>
    /// <param name="kind">The occasion: "die" or "drop".</param>
    /// <param name="model">The hero's model.</param>
    public void PlayVoice(string kind, string model) => SoundPlayNameToHero(kind, kind.Length, model);

    /// <inheritdoc cref="PlayVoice"/>
    /// <param name="filename">The occasion, which stands in the name of the voice's file.</param>
    /// <param name="size">The length of the occasion's name.</param>
    /// <param name="info">The hero's model, which stands in the sound list.</param>
    public void SoundPlayNameToHero(string filename, int size, string info)
    {
        foreach (NameToHero voice in nametohero)
        {
            bool hasKind = voice.filename.Length >= KindStart + size && voice.filename.AsSpan(KindStart, size).SequenceEqual(filename);
            if (hasKind && voice.info == info)
            {
                PlayAudio(voice.id, loop: false);
                return;
            }
        }
    }

    /// <summary>Lets a hero cheer. Heroes of one voice share its cheer. Which voice this hero has is read from the file name of the hero's other sounds.</summary>
    /// <param name="info">The hero's model.</param>
    public void Cheer(string info)
    {
        string? voiceName = nametohero.Find(sound => sound.info == info && sound.filename.Length >= KindStart)?.filename[..KindStart];
        if (voiceName != null && nametohero.Find(sound => sound.filename == voiceName + "cheer") is { } cheer)
        {
            PlayAudio(cheer.id, loop: false);
        }
    }

    protected override void OnCreated() => musicPlayer ??= Node.Add<SoundPlayer>();

    /// <summary>Plays the sound of a press for the back key too.</summary>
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

    /// <summary>Silences the game while its window is minimised, unless the player wants to hear it.</summary>
    protected override void OnBackground(bool away) => Stage.Sound.IsHushed = away && Stage.Preferences.GetInt(PreferenceKey.BackgroundSound) == 0;

    /// <summary>Stores full volumes, and the vibration as switched on, for a player who hasn't chosen anything yet.</summary>
    private static void SetUsualOptions(Preferences preferences)
    {
        foreach (string key in (string[])[PreferenceKey.MusicVolume, PreferenceKey.EffectVolume, PreferenceKey.Vibration])
        {
            if (!preferences.Has(key))
            {
                preferences.Set(key, 1);
            }
        }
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

    /// <param name="id">The number of the sound.</param>
    /// <param name="filename">Its clip.</param>
    /// <param name="info">The hero's model, for a voice.</param>
    public sealed record NameToHero(int id, string filename, string info);
}
