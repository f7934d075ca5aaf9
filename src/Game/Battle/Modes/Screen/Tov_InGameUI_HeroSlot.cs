using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A hero on the battle screen: its health, its charge, and the button that casts its skill.
/// <para>
/// The skill charges first (<see cref="bSkillCool"/>) and then waits for a press, while the slot glows. Whether charged or not, the slot is closed while
/// another hero of the player casts or waits for its turn: then <see cref="bActive"/> is false, and presses do nothing.
/// </para>
/// </summary>
public class Tov_InGameUI_HeroSlot : Component
{
    /// <summary>The seconds in which the sound of a charged skill plays only once.</summary>
    private const float SoundPause = 2;

    /// <summary>The gauge of the charge.</summary>
    public Picture coolGauge;

    public Picture hpGauge;

    /// <summary>
    /// The object of the animator, which lets the slot glow ("skillon"), flash for a cast ("skilluse"), darken while it is closed ("disable") and turn
    /// grey ("die").
    /// </summary>
    public Node slot;

    public Tov_InGamUI_HeroButton heroButton;

    /// <summary>The hero of the slot. The screen sets it just before it calls <see cref="SetHero"/>.</summary>
    [State]
    public Tov_Soldier_Hero? hero;

    /// <summary>Whether the skill is still charging ("cool" as in cool-down).</summary>
    [State]
    public bool bSkillCool = true;

    /// <summary>Whether the slot is open, so that presses count.</summary>
    [State]
    public bool bActive;

    /// <summary>The pulse that runs, or the last one.</summary>
    [State]
    public Routine? itemGet;

    private Animator? animator;

    private Animator? Moves => animator ??= slot.Get<Animator>();

    /// <summary>The parent of both gauges.</summary>
    private Node Gauges => coolGauge.Node.Parent!;

    private bool HasLivingHero => hero.Exists() && !hero.isDead;

    /// <summary>Whether the skill is charged and the slot is open.</summary>
    private bool MayCast => hero.Exists() && hero.waitSkill && bActive;

    public virtual void SetHero(int heroId, int grade, int level, int overpower) => heroButton.SetHero(heroId, grade, level, overpower);

    /// <summary>Shows the hero's health and charge. The screen calls it in each frame.</summary>
    public virtual void Run()
    {
        if (!hero.Exists())
        {
            return;
        }

        hpGauge.Fill = hero.status.health / Math.Max(1, hero.MaxHp());

        // The charge of a closed slot doesn't move, though the hero goes on charging.
        if (bActive && bSkillCool)
        {
            SkillCool();
        }
    }

    /// <summary>Follows the charge until it is full.</summary>
    public void SkillCool()
    {
        coolGauge.Fill = hero!.maxCool > 0 ? hero.skillCool / hero.maxCool : 0;
        if (hero.waitSkill)
        {
            coolGauge.Fill = 1;
            heroButton.SetEnable(true);
            ShowReady();
            Tov_SoundManager.PlayRarely(SoundId.SkillReady, SoundPause);
            bSkillCool = false;
        }
    }

    /// <summary>Shows the glow of a full charge without the clip that leads to it, for a guide that stops the clock at once.</summary>
    public void GlowAtOnce() => Moves?.Play("ready");

    /// <summary>Shows that the hero casts and that the charge begins anew.</summary>
    public void SkillCast()
    {
        if (HasLivingHero)
        {
            coolGauge.Fill = 0;
            bSkillCool = true;

            // The slot has flashed for the press. If the hero had to wait for its turn, the slot may have begun to glow again since then.
            Moves?.SetFlag("skilluse", true);
        }
    }

    /// <summary>Opens or closes the slot.</summary>
    public void ButtonEnable(bool enable)
    {
        if (!HasLivingHero || enable == bActive)
        {
            return;
        }

        bActive = enable;
        heroButton.SetEnable(enable);
        if (bSkillCool)
        {
            // A slot whose skill is still charging neither glows nor darkens.
            return;
        }

        if (enable)
        {
            ShowReady();
        }
        else
        {
            ShowClosed();
        }
    }

    /// <summary>Makes the slot ready for a new battle, or for a hero who comes back to life.</summary>
    public void Reset()
    {
        StopRoutines();

        // This clip gives a revived hero its colours back.
        Moves?.Play("idle");
        Gauges.SetActive(true);
        coolGauge.Fill = 0;
        hpGauge.Fill = 1;
        heroButton.SetEnable(true);
        bSkillCool = true;

        // Whoever calls this opens the slot afterwards, by ButtonEnable.
        bActive = false;
    }

    /// <summary>Shows that the hero has fallen.</summary>
    public void HeroDead()
    {
        bActive = false;
        heroButton.SetEnable(false);
        coolGauge.Fill = hpGauge.Fill = 0;
        Gauges.SetActive(false);
        Moves?.SetFlag("skillon", false);
        Moves?.SetTrigger("die");
    }

    /// <summary>
    /// Acts on a press on the slot, by the player or by a hero who casts by itself. A hero who would reach nobody yet first walks up to the enemy.
    /// </summary>
    public void ButtonEvent()
    {
        if (MayCast && !hero!.SkillFindsTarget)
        {
            // The slot flashes already. The marks let the hero cast by itself as soon as somebody is in reach.
            Moves?.SetFlag("skilluse", true);
            hero.autoSkillReady = hero.IsPressed = true;
        }
        else
        {
            Cast();
        }
    }

    /// <summary>Lets the hero cast where it stands.</summary>
    public void Cast()
    {
        if (MayCast)
        {
            heroButton.SetEnable(false);
            Moves?.SetFlag("skilluse", true);
            Tov_UnitManager.Instance.skillCastManager.PushSkill(hero!, player: true);
        }
    }

    /// <summary>
    /// Tells the player why a press will do nothing. It runs before <see cref="ButtonEvent"/>, and without it while the card's button is off.
    /// </summary>
    public void ButtonUpEvent()
    {
        if (!HasLivingHero)
        {
            return;
        }

        if (!hero!.waitSkill)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.SkillIsCharging));
        }

        if (!bActive)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.SkillIsBlocked));
        }
    }

    /// <summary>Adds to the charge of the hero's skill, in a developer scene. Battles charge it without the slot.</summary>
    /// <param name="cool">The part of a full charge, from 0 to 1.</param>
    public void SetCoolCurTime(float cool)
    {
        if (HasLivingHero)
        {
            hero!.skillCool += hero.maxCool * cool;
        }
    }

    /// <summary>Lets the slot pulse when its hero gets something, which happens only in a scene for developers.</summary>
    public void ItemGet()
    {
        if (itemGet is not { IsDone: false })
        {
            itemGet = StartRoutine(Pulse());
        }
    }

    /// <summary>Lets the slot glow, since its skill is charged and can be cast.</summary>
    private void ShowReady()
    {
        Moves?.SetFlag("skilluse", false);
        Moves?.SetFlag("disable", false);
        Moves?.SetFlag("skillon", true);
    }

    /// <summary>Darkens a slot whose skill is charged but can't be cast now.</summary>
    private void ShowClosed()
    {
        Moves?.SetFlag("disable", true);
        Moves?.SetFlag("skillon", false);
    }

    /// <summary>Makes the slot a little larger for a frame, and larger still for another one.</summary>
    private IEnumerator<Wait> Pulse()
    {
        Vector2 rest = Node.LocalScale;
        foreach (float more in (float[])[0.1f, 0.2f])
        {
            Node.LocalScale = rest + new Vector2(more);
            yield return Wait.Frame;
        }

        Node.LocalScale = rest;
    }

    // The rest is reserved: nothing uses it.

    /// <summary>The seconds that a full charge takes.</summary>
    public float coolTime => hero?.maxCool ?? 0;

    /// <summary>Shows another picture on the slot.</summary>
    public void SetHeroButton(Sprite sprite) => heroButton.SetHeroImg(sprite);
}
