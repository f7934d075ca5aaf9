using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.App;

public sealed class SoundTests : IDisposable
{
    /// <summary>A sound that may play once at a time.</summary>
    private const int Notice = 8;

    private readonly Stage stage = new(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
    private readonly Tov_SoundManager sounds = Tov_SoundManager.Instance;

    public SoundTests() => stage.RunFrame();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void At_the_first_start_effects_have_their_full_volume_and_vibration_is_on() =>
        Assert.Equal((1f, 1), (stage.Preferences.GetFloat("setup_effect_volum"), stage.Preferences.GetInt("setup_vibrate")));

    [Fact]
    public void A_sound_plays_as_often_at_once_as_it_may_and_gives_its_player_back()
    {
        const int Unknown = -1;
        sounds.PlayAudio(Notice, loop: false);
        sounds.PlayAudio(Notice, loop: false);
        sounds.PlayAudio(Unknown, loop: false);
        Assert.Single(sounds.activeAudio);

        // After a new login the count begins anew. The end of the sound that still plays from before must not be taken off it.
        sounds.Init();
        sounds.PlayAudio(Notice, loop: false);
        stage.RunSeconds(5);
        Assert.Equal((0, 0, sounds.maxAudioSource), (sounds.activeAudio.Count, sounds.audioClips![Notice].playingCount, sounds.loadAudio.Count));

        // The start makes "maxAudioSource" players. When all of them are busy, the next sound gets a new one.
        foreach (int id in sounds.audioClips.Keys.Take(sounds.maxAudioSource + 1))
        {
            sounds.PlayAudio(id, loop: false);
        }

        Assert.Equal(sounds.maxAudioSource + 1, sounds.activeAudio.Count);
    }

    [Fact]
    public void Music_that_plays_goes_on()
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
    public void The_towns_tune_rests_while_others_play_and_a_jingle_interrupts_any()
    {
        SoundClip town = Clip("bg02"), land = Clip("bg12"), drums = Clip("bg12-battle");
        sounds.PlayMusic(town, rests: true);
        SoundPlayer player = sounds.musicPlayer!;
        sounds.PlayMusic(land, drums);
        Assert.True(player.IsPaused);

        // The jingle sounds alone.
        sounds.EndBattle((int)SoundId.JingleVictory, land, drums);
        stage.RunSeconds(1);
        Assert.False(sounds.musicPlayer!.IsPlaying);

        // Five seconds later it is over. While the battle's result shows, the music is half as loud.
        stage.RunSeconds(5);
        Assert.Equal((land, 0.5f), (sounds.musicPlayer.Clip, sounds.musicPlayer.Volume));
        Assert.True(sounds.musicPlayer.IsPlaying);

        // Back in the town, its tune goes on with the player that it had.
        sounds.PlayMusic(town, rests: true);
        stage.RunSeconds(1);
        Assert.Equal((player, 1f), (sounds.musicPlayer, player.Volume));
        Assert.True(player.IsPlaying);

        // Without effects there is no jingle to wait for.
        sounds.effectVolume = 0;
        sounds.EndBattle((int)SoundId.JingleVictory, town, drums: null);
        Assert.True(player.IsPlaying);
    }

    private static SoundClip Clip(string name) => Tov_AssetLoader.Instance.GetAssetFromFile<SoundClip>("sound", name)!;
}
