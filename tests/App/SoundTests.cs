/*
 * Checks how the sound manager plays effects, which are asked for by number and limited in how
 * many sound at once, and music, of which one tune is current. xUnit builds the class anew for
 * each test, so each begins with its own stage, on which one frame has already run. Sounds end
 * only as game time passes, so the tests call RunSeconds and then read the manager's fields and
 * players.
 */
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.App;

public sealed class SoundTests : IDisposable
{
    /// <summary>A sound that may play once at a time.</summary>
    private const int Notice = 8;

    private readonly Stage stage = new(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
    /// <summary>
    /// Field initializers run from top to bottom, so the stage exists before the manager's instance
    /// is asked for.
    /// </summary>
    private readonly Tov_SoundManager sounds = Tov_SoundManager.Instance;

    public SoundTests() => stage.RunFrame();

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// The test sets neither value, so both must come from the start itself.
    /// </summary>
    [Fact]
    public void At_the_first_start_effects_have_their_full_volume_and_vibration_is_on() =>
        Assert.Equal((1f, 1), (stage.Preferences.GetFloat(PreferenceKey.EffectVolume), stage.Preferences.GetInt(PreferenceKey.Vibration)));

    [Fact]
    public void A_sound_plays_at_once_only_as_often_as_it_may()
    {
        sounds.PlayAudio(Notice, loop: false);
        sounds.PlayAudio(Notice, loop: false);
        Assert.Single(sounds.activeAudio);
    }

    [Fact]
    public void An_unknown_sound_is_left_out()
    {
        sounds.PlayAudio(-1, loop: false);
        Assert.Empty(sounds.activeAudio);
    }

    [Fact]
    public void After_a_new_login_sounds_that_still_play_from_before_do_not_count()
    {
        sounds.PlayAudio(Notice, loop: false);
        sounds.Init();
        sounds.PlayAudio(Notice, loop: false);
        Assert.Equal(1, sounds.audioClips![Notice].playingCount);

        // Both sounds end, and each gives its player back.
        stage.RunSeconds(5);
        // The older sound's end must not be counted after Init: with one counted sound and two
        // ends, playingCount would be 1 - 2 = -1 instead of 0.
        Assert.Equal((0, 0, sounds.maxAudioSource), (sounds.activeAudio.Count, sounds.audioClips[Notice].playingCount, sounds.loadAudio.Count));
    }

    [Fact]
    public void When_all_players_are_busy_the_next_sound_gets_a_new_one()
    {
        // The start has made "maxAudioSource" players.
        foreach (int id in sounds.audioClips!.Keys.Take(sounds.maxAudioSource + 1))
        {
            // The ids all differ, so the limit for a single sound holds none of them back, and the
            // last call finds no free player.
            sounds.PlayAudio(id, loop: false);
        }

        Assert.Equal(sounds.maxAudioSource + 1, sounds.activeAudio.Count);
    }

    [Fact]
    public void Music_that_plays_goes_on_until_another_tune_or_none_is_asked_for()
    {
        SoundClip first = Clip("bg01"), second = Clip("bg02");
        sounds.PlayMusic(first);

        // The same tune isn't begun anew, so it keeps its old volume until the new one is applied.
        sounds.musicVolume = 0.3f;
        sounds.PlayMusic(first);
        Assert.Equal(1, sounds.musicPlayer!.Volume);
        sounds.SetMusicVolume();
        sounds.PlayMusic(second);
        Assert.Equal((second, 0.3f), (sounds.musicPlayer.Clip, sounds.musicPlayer.Volume));
        Assert.True(sounds.musicPlayer.IsPlaying);
        sounds.PlayMusic(null);
        Assert.False(sounds.musicPlayer.IsPlaying);
    }

    [Fact]
    public void A_pause_does_not_shorten_a_clip()
    {
        SoundClip clip = sounds.audioClips![(int)SoundId.ResultWon].audioClip!;
        var player = (SoundPlayer)stage.Create("Player").Add(new SoundPlayer { Clip = clip });
        player.Play();
        // Half the clip plays, a pause as long as the whole clip follows, then a quarter plays:
        // 0.75 of it is over and it still sounds. If the pause counted, that would be 1.75.
        // Another half makes 1.25, past the end.
        stage.RunSeconds(clip.Length / 2);
        player.Pause();
        stage.RunSeconds(clip.Length);
        player.Resume();
        stage.RunSeconds(clip.Length / 4);
        Assert.True(player.IsPlaying, "the clip is over too early");
        stage.RunSeconds(clip.Length / 2);
        Assert.False(player.IsPlaying, "the clip doesn't end");
    }

    [Fact]
    public void The_towns_tune_rests_while_others_play_and_goes_on_later()
    {
        SoundClip town = Clip("bg02");
        sounds.PlayMusic(town, rests: true);
        // Kept because musicPlayer may be a different one once the next tune plays, while the test
        // has to look at the town's own.
        SoundPlayer player = sounds.musicPlayer!;
        sounds.PlayMusic(Clip("bg12"));
        Assert.True(player.IsPaused);

        sounds.PlayMusic(town, rests: true);
        Assert.Same(player, sounds.musicPlayer);
        Assert.True(player.IsPlaying);
    }

    [Fact]
    public void The_jingle_after_a_battle_sounds_alone_and_then_the_music_goes_on_half_as_loud()
    {
        SoundClip land = Clip("bg12"), drums = Clip("bg12-battle");
        sounds.PlayMusic(land, drums);
        sounds.EndBattle((int)SoundId.JingleVictory, land, drums);
        stage.RunSeconds(1);
        Assert.False(sounds.musicPlayer!.IsPlaying);

        // Five seconds later the jingle is over.
        stage.RunSeconds(5);
        // Six seconds after the battle's end the land's tune is back at half of the full volume of
        // 1.
        Assert.Equal((land, 0.5f), (sounds.musicPlayer.Clip, sounds.musicPlayer.Volume));
        Assert.True(sounds.musicPlayer.IsPlaying);

        // The next tune is as loud as ever.
        sounds.PlayMusic(Clip("bg02"));
        stage.RunSeconds(1);
        Assert.Equal(1, sounds.musicPlayer.Volume);
    }

    [Fact]
    public void Without_effects_no_jingle_interrupts_the_music()
    {
        SoundClip land = Clip("bg12");
        sounds.PlayMusic(land);
        sounds.effectVolume = 0;
        // Checked without running the stage, so the music must not stop even for a moment; with
        // effects at zero, a break for the jingle would be mere silence.
        sounds.EndBattle((int)SoundId.JingleVictory, land, drums: null);
        Assert.True(sounds.musicPlayer!.IsPlaying);
    }

    /// <summary>
    /// The name must exist in the content, since a null clip would reach PlayMusic as the wish for
    /// no music.
    /// </summary>
    private static SoundClip Clip(string name) => Tov_AssetLoader.Instance.GetAssetFromFile<SoundClip>("sound", name)!;
}
