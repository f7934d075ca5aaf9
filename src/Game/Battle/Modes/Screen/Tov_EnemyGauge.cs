using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Health and portrait of the enemy hero that was hit last, or of the boss.</summary>
public sealed class Tov_EnemyGauge : Component
{
    /// <summary>The game seconds for which the gauge shows after the last hit.</summary>
    private const float ShowTime = 5;

    // After a death the mark blinks so many times, and each change takes so many seconds.
    private const float BlinkTime = 0.2f;
    private const int Blinks = 5;

    public Picture forGauge;
    public Picture? backGauge;
    public Picture heroImg;
    public Text txtHpNum;
    public Node deadSign;

    // The gauge's place without a boss's gauge above it, and with one.
    public Vector2 InitPos;
    public Vector2 downPos;

    [State]
    public Tov_Soldier? hero;

    [State]
    public float showTime;

    [State]
    public Routine? gaugeCo;

    [State]
    public Routine? deadCo;

    /// <summary>Whether another unit was hit while the mark was blinking.</summary>
    [State]
    public bool dead;

    [State]
    public bool boss;

    public void SetGauge(Tov_Soldier hero)
    {
        if (this.hero.Exists() && this.hero.unit.id == hero.unit.id)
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
        this.hero = hero;
        boss = hero.isBoss;
        heroImg.Sprite = HeroPortrait.Small(hero.unit.id);
        deadSign.SetActive(false);
        ShowHealth(hero);
        showTime = Stage.Clock.Time;
        if (boss && backGauge != null)
        {
            backGauge.Fill = 0;
        }

        if (gaugeCo is null or { IsDone: true })
        {
            gaugeCo = StartRoutine(Watch());
        }
    }

    public void Reset()
    {
        backGauge?.Fill = 1;

        hero = null;
        dead = boss = false;
        deadSign.SetActive(false);
        Node.SetActive(false);
    }

    /// <summary>Makes room for the boss's gauge.</summary>
    public void SetPosition(bool down)
    {
        Place place = Node.UsePlace();
        place.Position = place.Position with { Y = (down ? downPos : InitPos).Y };
    }

    protected override void OnCreated() => deadSign.SetActive(false);

    private IEnumerator<Wait> Watch()
    {
        bool fell = false;
        for (Tov_Soldier? shown = hero; boss || Stage.Clock.Time - showTime < ShowTime;)
        {
            if (shown != hero)
            {
                shown = hero;
                fell = false;
            }

            if (!fell && (!shown.Exists() || shown.status.health <= 0))
            {
                fell = true;
                ShowHealth(shown);
                deadSign.SetActive(true);
                deadCo = StartRoutine(Blink());
                if (boss)
                {
                    // The empty gauge of a boss stays.
                    yield break;
                }
            }
            else if (!fell)
            {
                ShowHealth(shown!);
            }

            yield return Wait.Frame;
        }

        Reset();
    }

    private void ShowHealth(Tov_Soldier? unit)
    {
        float most = unit?.MaxHp() ?? 0;
        float health = unit.Exists() ? Math.Max(0, unit.status.health) : 0;
        txtHpNum.Value = Format.Fraction((int)health, (int)most);
        forGauge.Fill = most > 0 ? health / most : 0;
    }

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
