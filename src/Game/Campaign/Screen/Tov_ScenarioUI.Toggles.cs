using Stagecraft;

namespace Hollin.TovRPG;

// The switches for automatic skills, repetition and speed, which the campaign unlocks.
public sealed partial class Tov_ScenarioUI
{
    /// <summary>The numbers of cleared stages that unlock the switch for speed, and the other two.</summary>
    private const int OpensSpeed = 3, OpensAuto = 6;

    /// <summary>The pictures of the switches while they are off. Those for repetition and for speed differ only by an underscore.</summary>
    private const string AutoPicture = "UI_Button_25", LoopPicture = "UI_Button24", SpeedPicture = "UI_Button_24";

    /// <summary>The switches for automatic skills, for repetition and for speed.</summary>
    public Button? autoButton, loopButton, speedButton;

    private static string RepeatingText => Tov_Language.STR(MessageKey.RepeatOn, Format.Number(Tov_UserInfo.Instance.scenarioManager.SelectedTickets));

    /// <summary>
    /// Shows the switches for speed and for repetition, except in a new player's first battle. <see cref="Init"/> would be too early for the one for speed,
    /// which needs the rules of the stage. The one for repetition comes last, so that its toast lies above the others: it tells what repeating costs.
    /// </summary>
    public override void GameReady()
    {
        if (Conductor.sceneGameType != Tov_SceneGameType.Intro)
        {
            SetUpSwitch(speedButton, OpensSpeed, PreferenceKey.AutoSpeed, OnSeepButton);
            SetUpSwitch(loopButton, OpensAuto, PreferenceKey.AutoRepeat, OnLoopButton);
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
        ShowAndStore(autoButton, Conductor.AutoPlay, PreferenceKey.AutoSkill, AutoPicture, told);
    }

    /// <summary>Lets the stage begin again after each victory, or not.</summary>
    public void OnLoopButton()
    {
        Conductor.AutoLoop = !Conductor.AutoLoop;
        string told = Conductor.AutoLoop
            ? RepeatingText
            : Tov_Language.STR(MessageKey.SwitchedOff, Tov_Language.STR_UI("Text_repeat"));
        ShowAndStore(loopButton, Conductor.AutoLoop, PreferenceKey.AutoRepeat, LoopPicture, told);
    }

    /// <summary>Lets the battle run faster, or at its usual speed.</summary>
    public void OnSeepButton()
    {
        Conductor.AutoSpeed = !Conductor.AutoSpeed;
        string told = Tov_Language.STR(Conductor.AutoSpeed ? MessageKey.FastBattleOn : MessageKey.FastBattleOff);
        ShowAndStore(speedButton, Conductor.AutoSpeed, PreferenceKey.AutoSpeed, SpeedPicture, told);

        // A story, a pause and the end of a fight set the clock themselves.
        bool isOverOrInStory = Conductor.gameScene is Tov_ScenarioScene { bGameEnd: true } or Tov_ScenarioScene { IsTellingStory: true };
        if (!isOverOrInStory && !bPaused)
        {
            Stage.Clock.Scale = Conductor.AutoSpeed ? Tov_GameScene.FastSpeed : 1;
        }
    }

    /// <summary>Whether the player has cleared the given number of stages. Every switch opens within the first chapter.</summary>
    private static bool IsOpen(int stages) => Campaign.openChapter > 0 || Campaign.openStage >= stages;

    private void HideToggles()
    {
        autoButton?.Node.SetActive(false);
        loopButton?.Node.SetActive(false);
        speedButton?.Node.SetActive(false);
    }

    /// <summary>Shows a switch if it is unlocked. All switches begin off, so one that the player left on is pressed for the player.</summary>
    /// <param name="button">The switch.</param>
    /// <param name="stages">The number of cleared stages that unlocks it.</param>
    /// <param name="key">The preference that remembers its state.</param>
    /// <param name="press">Turns it on or off.</param>
    private void SetUpSwitch(Button? button, int stages, string key, Action press)
    {
        if (button == null)
        {
            return;
        }

        button.Node.SetActive(IsOpen(stages));
        if (!IsOpen(stages))
        {
            return;
        }

        button.Click.Add(press);
        bool wasLeftOn = Stage.Preferences.GetInt(key) > 0;
        if (wasLeftOn)
        {
            press();
        }
    }

    /// <summary>Shows the new state of a switch, tells the player of it, and stores it for the next battle.</summary>
    /// <param name="button">The switch.</param>
    /// <param name="on">Whether it is on now.</param>
    /// <param name="key">The preference that remembers its state.</param>
    /// <param name="sprite">The picture of the switch that is off. The one that is on has "_on" after this name.</param>
    /// <param name="told">What a toast tells.</param>
    private void ShowAndStore(Button? button, bool on, string key, string sprite, string told)
    {
        Stage.Preferences.Set(key, on ? 1 : 0);
        if (button?.Get<Picture>() is { } picture)
        {
            picture.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", on ? sprite + "_on" : sprite);
        }

        Popups.Toast(told, subject: key);
    }
}
