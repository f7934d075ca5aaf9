using Stagecraft;

namespace Hollin.TovRPG;

// The switches for automatic skills, repetition and speed, which the campaign unlocks.
public sealed partial class Tov_ScenarioUI
{
    /// <summary>The switches for automatic skills, for repetition and for speed.</summary>
    public Button? autoButton, loopButton, speedButton;

    private Switch AutoSkills => new(autoButton, PreferenceKey.AutoSkill, Stages: 6, "UI_Button_25");

    // The names of these two pictures differ only by an underscore.
    private Switch Repetition => new(loopButton, PreferenceKey.AutoRepeat, Stages: 6, "UI_Button24");

    private Switch Speed => new(speedButton, PreferenceKey.AutoSpeed, Stages: 3, "UI_Button_24");

    private static string RepeatingText => Tov_Language.STR(MessageKey.RepeatOn, Format.Number(Tov_UserInfo.Instance.scenarioManager.SelectedTickets));

    /// <summary>
    /// Shows the switches for speed and for repetition. <see cref="Init"/> would be too early for the one for speed, which needs the rules of the stage. The one
    /// for repetition comes last, so that its toast lies above the others: it tells what repeating costs.
    /// </summary>
    public override void GameReady()
    {
        // This is always so, since a new player's first battle has a screen of its own.
        if (Conductor.sceneGameType != Tov_SceneGameType.Intro)
        {
            SetUp(Speed, OnSeepButton);
            SetUp(Repetition, OnLoopButton);
        }
    }

    /// <summary>Tells once more what repeating costs, since a story has covered the first toast.</summary>
    public void RemindOfRepeating()
    {
        if (Conductor.AutoLoop)
        {
            Popups.Toast(RepeatingText, subject: PreferenceKey.AutoRepeat);
        }
    }

    /// <summary>Lets the heroes cast by themselves, or only when the player says so.</summary>
    public void OnAutoButton()
    {
        Conductor.AutoPlay = !Conductor.AutoPlay;
        string told = Tov_Language.STR(Conductor.AutoPlay ? MessageKey.AutoSkillsOn : MessageKey.AutoSkillsOff);
        ShowAndStore(AutoSkills, Conductor.AutoPlay, told);
    }

    /// <summary>Lets the stage begin again after each victory, or not.</summary>
    public void OnLoopButton()
    {
        Conductor.AutoLoop = !Conductor.AutoLoop;
        string told = Conductor.AutoLoop
            ? RepeatingText
            : Tov_Language.STR(MessageKey.SwitchedOff, Tov_Language.STR_UI("Text_repeat"));
        ShowAndStore(Repetition, Conductor.AutoLoop, told);
    }

    /// <summary>Lets the battle run faster, or at its usual speed.</summary>
    public void OnSeepButton()
    {
        Conductor.AutoSpeed = !Conductor.AutoSpeed;
        string told = Tov_Language.STR(Conductor.AutoSpeed ? MessageKey.FastBattleOn : MessageKey.FastBattleOff);
        ShowAndStore(Speed, Conductor.AutoSpeed, told);

        // A story, a pause and the end of a fight set the clock themselves.
        bool isOverOrInStory = Conductor.gameScene is Tov_ScenarioScene { bGameEnd: true } or Tov_ScenarioScene { IsTellingStory: true };
        if (!isOverOrInStory && !bPaused)
        {
            Stage.Clock.Scale = Conductor.AutoSpeed ? Tov_GameScene.FastSpeed : 1;
        }
    }

    private void HideToggles()
    {
        autoButton?.Node.SetActive(false);
        loopButton?.Node.SetActive(false);
        speedButton?.Node.SetActive(false);
    }

    /// <summary>Shows a switch if it is unlocked. All switches begin off, so one that the player left on is pressed for the player.</summary>
    /// <param name="shown">The switch.</param>
    /// <param name="press">Turns it on or off.</param>
    private void SetUp(Switch shown, Action press)
    {
        bool isOpen = Campaign.openStage >= shown.Stages;
        shown.Button?.Node.SetActive(isOpen);
        if (!isOpen || shown.Button == null)
        {
            return;
        }

        shown.Button.Click.Add(press);
        bool wasLeftOn = Stage.Preferences.GetInt(shown.Key) > 0;
        if (wasLeftOn)
        {
            press();
        }
    }

    /// <summary>Shows the new state of a switch, tells the player of it, and stores it for the next battle.</summary>
    private void ShowAndStore(Switch changed, bool on, string told)
    {
        Stage.Preferences.Set(changed.Key, on ? 1 : 0);
        if (changed.Button?.Get<Picture>() is { } picture)
        {
            picture.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", on ? changed.Picture + "_on" : changed.Picture);
        }

        Popups.Toast(told, subject: changed.Key);
    }

    /// <summary>What belongs to one of the switches.</summary>
    /// <param name="Button">Its button, if the screen has one.</param>
    /// <param name="Key">The preference that remembers whether it is on.</param>
    /// <param name="Stages">The number of cleared stages that unlocks it.</param>
    /// <param name="Picture">Its picture while it is off. The picture of the switch that is on has "_on" after this name.</param>
    private readonly record struct Switch(Button? Button, string Key, int Stages, string Picture);
}
