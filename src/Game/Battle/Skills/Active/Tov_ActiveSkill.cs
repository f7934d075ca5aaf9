using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The skill that a hero casts. Its subclasses decide whom it reaches, and the effects beside it what happens to them. One object is used for all
/// casts of the hero.
/// </summary>
public class Tov_ActiveSkill : Tov_Skill
{
    /// <summary>The kind of skill. Reserved: nothing reads it, since each kind has its own class.</summary>
    public Tov_ActiveSkillType activetype;

    /// <summary>What the skill does to units. Empty entries count for nothing.</summary>
    public Tov_ActiveSkill_Effect?[] activeEffect = [];

    /// <summary>The seconds that the skill takes to charge, by its level.</summary>
    public float[] coolTime = [];

    /// <summary>The pictures and sounds of a cast, in the order of their times.</summary>
    public SkillCue[] cues = [];

    /// <summary>The ground on which summons appear. Menus that show the skill give their own.</summary>
    [State]
    public Box skillBouns;

    /// <summary>
    /// The number of hits in the last cast, over all units, whether or not they did damage. Conditions and healing aren't hits. Only the measurements
    /// read it, to find casts in vain.
    /// </summary>
    [State]
    public int landed;

    /// <summary>Whether the hero is shown in a menu, where there are no enemies and nothing is counted.</summary>
    internal bool IsPreview => soldier.anim.Get<Tov_AnimEvent>() is { uiPreview: true };

    /// <summary>The tag of the bodies that the skill's shots hit.</summary>
    protected string TargetTag => BodyTags.Of(targetSide);

    protected IEnumerable<Tov_ActiveSkill_Effect> Effects => activeEffect.OfType<Tov_ActiveSkill_Effect>();

    public override void Init()
    {
        base.Init();
        FillEffects();
    }

    /// <summary>Shows that the hero takes aim. The skill itself begins with <see cref="Apply"/>.</summary>
    public void Aim() => PlayCues((int)CueMoment.Aim);

    /// <summary>Whether the skill would reach anybody if it were cast now.</summary>
    public virtual bool FindsTarget() => true;

    /// <summary>Begins the skill, with those effects that act by themselves. The others wait for a strike, a shot or a summon.</summary>
    public override void Apply()
    {
        landed = 0;
        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            if (!IsPreview && effect.CheckCondition(Tov_ActiveEffectType.ET_Instance))
            {
                StartRoutine(effect.EffectApply());
            }
        }

        PlayCues((int)CueMoment.Start);
    }

    /// <summary>Strikes, when the hero's animation has come to a blow.</summary>
    public virtual void SkillStrike(int index) => ShowStrike(index);

    /// <summary>Shows the pictures and plays the sounds of a blow.</summary>
    public void ShowStrike(int index) => PlayCues((int)CueMoment.FirstStrike + index);

    /// <summary>Shows the strike of a shot or a summon, which looks like the hero's first blow.</summary>
    internal void ShowHits(IEnumerable<Tov_Soldier> struck)
    {
        // A summoned weapon may go on striking after its hero's death, but then this object can't show it any more.
        if (Node.IsActive)
        {
            targetSoldier = [.. struck];
            ShowStrike(index: 0);
        }
    }

    /// <summary>
    /// Brings an effect to the units of the last strike. Only <see cref="Tov_ActiveSkill_Single"/> does something then. Clips could call it too, but none does.
    /// </summary>
    public virtual void EffectEvent(Tov_SkillEffectType type)
    {
    }

    /// <summary>Removes a picture of the skill that has played to its end. Reserved: no skill has such pictures.</summary>
    public virtual void SkillAnimEnd(Node picture) => picture.Destroy();

    /// <summary>Ends the hero's part, so that others may cast.</summary>
    public virtual void SkillEnd()
    {
        if (!IsPreview)
        {
            Units.skillCastManager.SkillDone(soldier);
        }
    }

    /// <summary>Gives the effects the skill's value at its present level.</summary>
    internal void FillEffects()
    {
        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            effect.skillValue = Value;
        }
    }

    /// <summary>The skill that is shown in a menu and to which a shot or a summon belongs. In a battle it is null.</summary>
    internal static Tov_ActiveSkill? PreviewOf(Node part) => part.GetAbove<Tov_ActiveSkill>() is { IsPreview: true } skill ? skill : null;

    /// <summary>Draws something of a skill among the widgets of a menu.</summary>
    internal void ShowInMenu(Node shown)
    {
        shown.SetParent(Node, keepWorld: true);
        foreach (SpriteView sprite in shown.GetAllBelow<SpriteView>(inactiveToo: true))
        {
            sprite.Layer = SortingLayer.UI;
        }
    }

    /// <summary>Plays the cues of a moment, which is a number as in <see cref="SkillCue.moment"/>.</summary>
    private void PlayCues(int moment)
    {
        if (Array.Exists(cues, cue => cue.moment == moment))
        {
            StartRoutine(PlayInTime(moment));
        }
    }

    /// <summary>Plays each cue of a moment when its own time has come.</summary>
    private IEnumerator<Wait> PlayInTime(int moment)
    {
        float now = 0;
        foreach (SkillCue cue in cues)
        {
            if (cue.moment != moment)
            {
                continue;
            }

            if (cue.time > now)
            {
                yield return Wait.Seconds(cue.time - now);
                now = cue.time;
            }

            cue.Play(this);
        }
    }
}
