using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Health and portrait of the enemy hero that was hit last, or of the boss.</summary>
public sealed class Tov_EnemyGauge : Component
{
    /// <summary>The game seconds for which the gauge shows after the last hit.</summary>
    private const float StayTime = 5;

    // After a death the mark blinks so many times, and each change takes so many seconds.
    private const float BlinkTime = 0.2f;
    private const int Blinks = 5;

    /// <summary>The gauge itself, and a bar behind it, which no screen has.</summary>
    public Picture forGauge;
    public Picture? backGauge;

    public Picture heroImg;
    public Text txtHpNum;

    /// <summary>The mark over the portrait of a dead enemy.</summary>
    public Node deadSign;

    // The gauge's place without a boss's gauge above it, and with one.
    public Vector2 InitPos;
    public Vector2 downPos;

    /// <summary>The enemy that shows, or null.</summary>
    [State]
    public Tov_Soldier? hero;

    /// <summary>The game time of the last hit.</summary>
    [State]
    public float showTime;

    // The routines that follow the enemy's health and that let the mark blink.

    [State]
    public Routine? gaugeCo;

    [State]
    public Routine? deadCo;

    /// <summary>
    /// Whether the mark of the next dead enemy blinks only once, in spite of the name. That is so if another enemy was hit while the last mark was still
    /// blinking: enemies fall quickly then.
    /// </summary>
    [State]
    public bool dead;

    /// <summary>Whether the enemy that shows is a boss, whose gauge stays.</summary>
    [State]
    public bool boss;

    /// <summary>Whether the last hit was so recently that the gauge still shows.</summary>
    private bool IsRecent => Stage.Clock.Time - showTime < StayTime;

    /// <summary>Shows an enemy that was just hit, or the boss.</summary>
    public void SetGauge(Tov_Soldier enemy)
    {
        // No stage has the same enemy hero twice, so the id tells whether this one shows already.
        if (hero.Exists() && hero.unit.id == enemy.unit.id)
        {
            showTime = Stage.Clock.Time;
            return;
        }

        if (deadCo is { IsDone: false })
        {
            deadCo.Stop();
            dead = true;
        }

        Node.SetActive(true);
        hero = enemy;
        boss = enemy.isBoss;
        heroImg.Sprite = HeroPortrait.Small(enemy.unit.id);
        deadSign.SetActive(false);
        ShowHealth(enemy);
        showTime = Stage.Clock.Time;
        if (boss && backGauge != null)
        {
            backGauge.Fill = 0;
        }

        gaugeCo?.Stop();
        gaugeCo = StartRoutine(Watch(enemy));
    }

    /// <summary>Hides the gauge and forgets the enemy.</summary>
    public void Reset()
    {
        backGauge?.Fill = 1;
        hero = null;
        dead = boss = false;
        deadSign.SetActive(false);
        Node.SetActive(false);
    }

    /// <summary>Moves the gauge down, to make room for that of the boss, or back up. Nothing moves it up.</summary>
    public void SetPosition(bool down)
    {
        Place place = Node.UsePlace();
        place.Position = place.Position with { Y = (down ? downPos : InitPos).Y };
    }

    protected override void OnCreated() => deadSign.SetActive(false);

    /// <summary>
    /// Shows the health of an enemy, and the mark while it lies there, until some time after the last hit. Then it hides the gauge, but not that of a boss.
    /// </summary>
    private IEnumerator<Wait> Watch(Tov_Soldier enemy)
    {
        bool wasAlive = true;
        while (boss || IsRecent)
        {
            ShowHealth(enemy);
            bool isAlive = enemy.Exists() && enemy.status.health > 0;
            if (isAlive != wasAlive)
            {
                // A skill may bring a captain back to life, who then fights on.
                deadCo?.Stop();
                deadSign.SetActive(!isAlive);
                deadCo = isAlive ? null : StartRoutine(Blink());
                wasAlive = isAlive;
            }

            yield return Wait.Frame;
        }

        Reset();
    }

    /// <summary>Shows a unit's health, which is 0 if the unit has disappeared.</summary>
    private void ShowHealth(Tov_Soldier? unit)
    {
        float most = unit?.MaxHp() ?? 0;
        float health = unit.Exists() ? Math.Max(0, unit.status.health) : 0;
        txtHpNum.Value = Format.Fraction((int)health, (int)most);
        forGauge.Fill = most > 0 ? health / most : 0;
    }

    /// <summary>Lets the mark of a dead enemy blink. It shows at the end.</summary>
    private IEnumerator<Wait> Blink()
    {
        for (int i = 0; i < Blinks; i++)
        {
            yield return Wait.Seconds(BlinkTime);
            deadSign.SetActive(false);
            yield return Wait.Seconds(BlinkTime);
            deadSign.SetActive(true);
            if (dead)
            {
                dead = false;
                break;
            }
        }
    }
}
