using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The pause panel's controls for the volumes and for vibration.</summary>
public sealed class Tov_ScenarioPause : Component
{
    public Slider scrollbarBGM;
    public Slider scrollbarFX;
    public Button btnVibrate;

    // The names of sprites in package "interface".
    public string spButtonOn = "setup01";
    public string spButtonOff = "setup02";

    private SoundControls? sound;

    private SoundControls Sound => sound ??= new SoundControls(scrollbarBGM, scrollbarFX, btnVibrate, spButtonOn, spButtonOff);

    public void SetupUI() => Sound.Show();

    public void OnMusicVolumChange() => Sound.TakeMusic();

    public void OnEffectVolumChange() => Sound.TakeEffects();

    public void OnVibrate() => Sound.SwitchVibration();

    protected override void OnEnabled() => SetupUI();
}
