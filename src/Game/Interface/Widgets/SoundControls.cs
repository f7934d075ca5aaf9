using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The controls of the two volumes and of the vibration, for every screen on which the player can set them.</summary>
/// <param name="on">The sprite in package "interface" for a switch that is on, and for the handle of a volume above 0.</param>
/// <param name="off">The sprite for a switch that is off, and for the handle of a volume at 0.</param>
public sealed class SoundControls(Slider music, Slider effects, Button vibration, string on, string off)
{
    private static Preferences Stored => Stage.Current.Preferences;

    /// <summary>Shows the stored settings on the controls.</summary>
    public void Show()
    {
        music.Value = Stored.GetFloat(PreferenceKey.MusicVolume, 1);
        effects.Value = Stored.GetFloat(PreferenceKey.EffectVolume, 1);
        ShowHandle(music);
        ShowHandle(effects);
        ButtonOnOff(vibration, Stored.GetInt(PreferenceKey.Vibration) > 0);
    }

    public void TakeMusic()
    {
        Stored.Set(PreferenceKey.MusicVolume, music.Value);
        Tov_SoundManager.Instance.musicVolume = music.Value;
        Tov_SoundManager.Instance.SetMusicVolume();
        ShowHandle(music);
    }

    /// <summary>Takes over the volume of the effects. Of those that are already playing only an <see cref="Ambience"/> follows it.</summary>
    public void TakeEffects()
    {
        Stored.Set(PreferenceKey.EffectVolume, effects.Value);
        Tov_SoundManager.Instance.effectVolume = effects.Value;
        ShowHandle(effects);
    }

    public void SwitchVibration()
    {
        bool vibrates = Stored.GetInt(PreferenceKey.Vibration) <= 0;
        Stored.Set(PreferenceKey.Vibration, vibrates ? 1 : 0);
        ButtonOnOff(vibration, vibrates);
        if (vibrates)
        {
            Stage.Current.Device.Vibrate();
        }
    }

    /// <summary>Shows whether a switch is on. Screens with further switches use it for those too.</summary>
    public void ButtonOnOff(Component control, bool isOn)
    {
        ShowPicture(control.Get<Picture>(), isOn);
        control.Node.GetAbove<KnobSwitch>()?.Show(isOn);
    }

    /// <summary>Gives the handle of a volume the look of a switch, which is off at 0.</summary>
    private void ShowHandle(Slider slider) => ShowPicture(slider.Handle?.Get<Picture>(), slider.Value > 0);

    private void ShowPicture(Picture? picture, bool isOn)
    {
        picture?.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", isOn ? on : off);
    }
}
