using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Volumes and vibration, in the middle of a battle.</summary>
public sealed class Tov_ScenarioPause : Component
{
    private const string MusicKey = "setup_bgm_volum";
    private const string EffectKey = "setup_effect_volum";
    private const string VibrationKey = "setup_vibrate";

    public Slider scrollbarBGM;
    public Slider scrollbarFX;
    public Button btnVibrate;

    // Names of sprites in package "interface".
    public string spButtonOn = "setup01";
    public string spButtonOff = "setup02";

    public void SetupUI()
    {
        scrollbarBGM.Value = Stage.Preferences.GetFloat(MusicKey, 1);
        scrollbarFX.Value = Stage.Preferences.GetFloat(EffectKey, 1);
        ShowHandle(scrollbarBGM);
        ShowHandle(scrollbarFX);
        ButtonOnOff(btnVibrate.Get<Picture>(), Stage.Preferences.GetInt(VibrationKey) > 0);
    }

    public void ButtonOnOff(Picture? image, bool on)
    {
        if (image != null)
        {
            image.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", on ? spButtonOn : spButtonOff);
        }
    }

    public void OnMusicVolumChange()
    {
        Stage.Preferences.Set(MusicKey, scrollbarBGM.Value);
        Tov_SoundManager.Instance.musicVolume = scrollbarBGM.Value;
        Tov_SoundManager.Instance.SetMusicVolume();
        ShowHandle(scrollbarBGM);
    }

    public void OnEffectVolumChange()
    {
        Stage.Preferences.Set(EffectKey, scrollbarFX.Value);
        Tov_SoundManager.Instance.effectVolume = scrollbarFX.Value;
        ShowHandle(scrollbarFX);
    }

    public void OnVibrate()
    {
        bool on = Stage.Preferences.GetInt(VibrationKey) <= 0;
        Stage.Preferences.Set(VibrationKey, on ? 1 : 0);
        ButtonOnOff(btnVibrate.Get<Picture>(), on);
        if (on)
        {
            Stage.Device.Vibrate();
        }
    }

    protected override void OnEnabled() => SetupUI();

    private void ShowHandle(Slider slider) => ButtonOnOff(slider.Handle?.Get<Picture>(), slider.Value > 0);
}
