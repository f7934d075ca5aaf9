using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// From the set-up to the way out: the bars that slide in and the boss's gauge.
public abstract partial class HeroSlotsUI
{
    /// <summary>How fast the bars slide, in units a second for each unit that they have still to go. So they begin fast and arrive gently.</summary>
    private const float SlidePace = 4;

    /// <summary>The distance from their places at which the bars count as arrived.</summary>
    private const float Arrived = 0.1f;

    /// <summary>The bars at the upper and the lower edge of the screen.</summary>
    public Node upPanel, downPanel;

    public Tov_EnemyGauge? bossGauge;

    /// <summary>Whether the fight has begun.</summary>
    [State]
    public bool gameStart;

    /// <summary>The heights at which the bars wait before they slide in.</summary>
    protected virtual (float Up, float Down) Hidden => (180, -180);

    public override void Init()
    {
        base.Init();
        Array.ForEach(heroSlots, static slot => slot.Node.SetActive(false));
        finishEffect?.SetActive(false);
        HidePanels();
    }

    public override void GameStart()
    {
        EnableSlots(true);
        gameStart = true;
        StartRoutine(PanelMove());
    }

    /// <summary>
    /// Tells a player whose heroes cast by themselves in the campaign that this mode has a switch of its own, which is still off. It does so only once.
    /// </summary>
    /// <param name="autoKey">The <see cref="PreferenceKey"/> of the mode's switch.</param>
    protected void TellAutoIsOff(string autoKey)
    {
        if (Stage.Preferences.GetInt(PreferenceKey.AutoSkill) == 1 && !Stage.Preferences.Has(autoKey))
        {
            Stage.Preferences.Set(autoKey, 0);
            Popups.Toast(Tov_Language.STR("value_auto_is_off"));
        }
    }

    /// <summary>Shows the health of the stage's boss.</summary>
    public virtual void SetBossGauge(Tov_Soldier unit) => bossGauge?.SetGauge(unit);

    /// <summary>Puts the bars outside the screen at once. If they are just sliding in, they begin again from there.</summary>
    public void HidePanels()
    {
        upPanel.UsePlace().Position = new Vector2(0, Hidden.Up);
        downPanel.UsePlace().Position = new Vector2(0, Hidden.Down);
    }

    /// <summary>Slides the heroes' cards away. Nobody casts any more, and they would hide the squad while the camera follows the boss into the air.</summary>
    public override void ShowBossFall()
    {
        base.ShowBossFall();
        StartRoutine(SlideCardsAway());
    }

    private IEnumerator<Wait> SlideCardsAway()
    {
        Place down = downPanel.UsePlace();
        while (down.Position.Y - Hidden.Down > Arrived)
        {
            float left = 1 - Math.Min(1, SlidePace * Stage.Clock.Delta);
            down.Position = new Vector2(0, Hidden.Down + ((down.Position.Y - Hidden.Down) * left));
            yield return Wait.Frame;
        }
    }

    public override void Reset()
    {
        StopRoutines();
        heroCount = 0;
        gameStart = false;
        Array.ForEach(heroSlots, static slot => slot.Reset());
        bossGauge?.Reset();
        Tov_BubbleManager.Instance.Reset();
        HidePanels();
    }

    protected override void OnUpdate()
    {
        Array.ForEach(heroSlots, static slot => slot.Run());
        if (Stage.Input.Back)
        {
            PressBack();
        }

        if (gameStart && !Conductor.SceneEnd)
        {
            Tov_BubbleManager.Instance.CheckBubble();
        }
    }

    /// <summary>Closes a question that lies over the screen, or else pauses the battle. Before the fight and in the opening there is nothing to pause.</summary>
    private void PressBack()
    {
        if (gameStart && Conductor.sceneGameType != Tov_SceneGameType.Intro)
        {
            TogglePause();
        }
        else
        {
            Tov_MessageManager.Instance.BackKey();
        }
    }

    /// <summary>Lets the bars slide to their places.</summary>
    private IEnumerator<Wait> PanelMove()
    {
        Place up = upPanel.UsePlace();
        Place down = downPanel.UsePlace();
        while (MathF.Abs(up.Position.Y) + MathF.Abs(down.Position.Y) > Arrived)
        {
            float left = 1 - Math.Min(1, SlidePace * Stage.Clock.Delta);
            up.Position *= left;
            down.Position *= left;
            yield return Wait.Frame;
        }

        up.Position = down.Position = Vector2.Zero;
    }
}
