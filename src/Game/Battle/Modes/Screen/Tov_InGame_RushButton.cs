using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A gauge that taps fill through three levels, and that runs out by itself. No battle has one: it is kept for templates that want it, and the gallery shows
/// it.
/// </summary>
public sealed class Tov_InGame_RushButton : Component
{
    /// <summary>The part of the gauge from which on the level has its bonus. The bonus is only another picture.</summary>
    private const float BonusFrom = 0.5f;

    /// <summary>The part of the gauge up to which the button counts as unused.</summary>
    private const float Unused = 0.02f;

    private const int TopLevel = 2;

    // A tap adds 2.2 sixtieths of the gauge without the bonus and 2 with it, so the half with the bonus is a little harder to fill.
    private const float Gain = 2.2f / 60;
    private const float BonusGain = 2f / 60;

    /// <summary>The part of the gauge that is lost in a second.</summary>
    private const float Loss = 0.2f;

    /// <summary>How fast the size changes: by this many times the missing part in a second, so quickly at first and then more slowly.</summary>
    private const float SizePace = 10;

    /// <summary>A size that approaches its goal would never reach it, so it aims beyond the goal by this much.</summary>
    private const float Beyond = 0.1f;

    public Picture rushGauge;

    /// <summary>The effect that shows while the button grows.</summary>
    public Picture rushEffect;

    // The pictures of the levels, without the bonus and with it.
    public Picture[] imgRushLevel = [];
    public Picture[] imgRushBonus = [];

    /// <summary>The button's picture, which grows.</summary>
    public Node backImage;

    /// <summary>The button's sprites: at rest and pressed on the first level, and then at rest and pressed on both others.</summary>
    public Sprite[] gaugeSprite = [];

    /// <summary>The size to which the button grows when it is pressed.</summary>
    public float scale = 1.1f;

    /// <summary>Whether the button grows or shrinks after a tap.</summary>
    [State]
    public bool pressed;

    /// <summary>The filled part of the gauge, which is empty from the first frame on.</summary>
    [State]
    public float gaugeRate = 1;

    /// <summary>The level, counted from 0.</summary>
    [State]
    public int rushLevel;

    /// <summary>Whether somebody has tapped the button lately. Reserved: nothing asks for it.</summary>
    public bool IsActive => rushGauge.Fill > Unused;

    /// <summary>Reserved: nothing uses it.</summary>
    public bool IsRushBonus => gaugeRate > BonusFrom;

    /// <summary>Fills the gauge a little. A full one leads to the next level.</summary>
    public void TouchDown()
    {
        bool hadBonus = gaugeRate >= BonusFrom;
        gaugeRate += hadBonus ? BonusGain : Gain;
        if (gaugeRate >= 1)
        {
            RiseLevel();
        }
        else if (!hadBonus && gaugeRate >= BonusFrom)
        {
            Show(LevelPicture.Bonus);
        }

        rushGauge.Fill = gaugeRate;
        if (!pressed)
        {
            pressed = true;
            StartRoutine(Press());
        }
    }

    public void Reset()
    {
        Show(LevelPicture.None);
        rushGauge.Fill = gaugeRate = rushLevel = 0;
    }

    /// <summary>Ends a press that stopped halfway because the button was hidden.</summary>
    protected override void OnEnabled()
    {
        pressed = false;
        backImage.LocalScale = Vector2.One;
        rushEffect.Node.SetActive(false);
    }

    protected override void OnStarted() => rushGauge.Fill = gaugeRate = rushLevel = 0;

    /// <summary>Lets the gauge run out, in real time: a battle that runs faster leaves the player as long to tap as any other.</summary>
    protected override void OnUpdate()
    {
        if (gaugeRate <= 0)
        {
            return;
        }

        gaugeRate -= Loss * Clock.FrameTime;
        if (gaugeRate < 0)
        {
            FallLevel();
        }
        else if (gaugeRate < BonusFrom)
        {
            Show(LevelPicture.Plain);
        }

        rushGauge.Fill = gaugeRate;
    }

    /// <summary>Goes on to the empty gauge of the level above. On the highest level the gauge stays full.</summary>
    private void RiseLevel()
    {
        if (rushLevel == TopLevel)
        {
            gaugeRate = 1;
            return;
        }

        Show(LevelPicture.None);
        rushLevel++;
        gaugeRate = 0;
        Show(LevelPicture.Plain);
    }

    /// <summary>Goes back to the full gauge of the level below. On the lowest level the gauge stays empty.</summary>
    private void FallLevel()
    {
        if (rushLevel == 0)
        {
            gaugeRate = 0;
            return;
        }

        Show(LevelPicture.None);
        rushLevel--;
        gaugeRate = 1;
        Show(LevelPicture.Bonus);
    }

    /// <summary>Lets the button grow and shrink again, at the speed of the battle like everything that moves there.</summary>
    private IEnumerator<Wait> Press()
    {
        float size = 1;
        bool grows = true;
        Picture? back = backImage.Get<Picture>();
        while (grows || size > 1)
        {
            float goal = grows ? scale + Beyond : 1 - Beyond;
            size = float.Lerp(size, goal, Math.Min(1, SizePace * Stage.Clock.Delta));
            grows &= size < scale;
            rushEffect.Node.SetActive(grows);
            int atRest = rushLevel == 0 ? 0 : 2;
            int shown = grows ? atRest + 1 : atRest;
            if (back != null && gaugeSprite.ElementAtOrDefault(shown) is { } sprite)
            {
                back.Sprite = sprite;
            }

            backImage.LocalScale = new Vector2(size);
            yield return Wait.Frame;
        }

        backImage.LocalScale = Vector2.One;
        pressed = false;
    }

    /// <summary>Shows one of the present level's two pictures, or none.</summary>
    private void Show(LevelPicture picture)
    {
        imgRushLevel.ElementAtOrDefault(rushLevel)?.Node.SetActive(picture == LevelPicture.Plain);
        imgRushBonus.ElementAtOrDefault(rushLevel)?.Node.SetActive(picture == LevelPicture.Bonus);
    }

    private enum LevelPicture
    {
        None,
        Plain,
        Bonus,
    }
}
