using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The methods that the clips of a unit's model call. In a menu, which shows the model without a fight, most of them do nothing, and some run an action that
/// the menu has set.
/// </summary>
public sealed class Tov_AnimEvent : Tov_AnimSound
{
    private static readonly Colour Dimmed = new(0.3f, 0.3f, 0.3f);

    /// <summary>The unit. If it is empty, the one above the model is taken.</summary>
    public Tov_Soldier? soldier;

    /// <summary>Whether the model stands in a menu and not in a battle.</summary>
    public bool uiPreview;

    /// <summary>The sides that the last skill has made dark, as a number of <see cref="DimmedSides"/>.</summary>
    [State]
    public int castingColor;

    // What a menu does at these moments. So far none does anything at the first one.

    [State]
    public Action? actionAttackEnd;

    [State]
    public Action? actionSkillEnd;

    [State]
    public Action<int>? actionSkillStrike;

    /// <summary>
    /// Whether this unit's skill has made the field dark. <see cref="SkillCasting"/> does that. <see cref="LightsUp"/> ends it, at the latest when the skill's
    /// clip ends or the others may move again.
    /// </summary>
    private bool isDimming;

    private Tov_Soldier_Hero? Hero => soldier as Tov_Soldier_Hero;

    private Tov_ActiveSkill? Skill => Hero?.skillMan?.ActiveSkill();

    /// <summary>Whether the unit's clips may move the camera. Those of enemies and of models on pages may not.</summary>
    private bool MovesCamera => !uiPreview && soldier is { sideLayer: not Tov_SideLayer.Enemy };

    private Tov_CameraControl? Camera => MovesCamera ? Tov_SceneController.Instance.camControl : null;

    /// <summary>The camera for a close look, or null. Only a skill that the player casts by hand gets one.</summary>
    private Tov_CameraControl? CloseLook => Hero is { IsByHand: true } ? Camera : null;

    /// <summary>The model stands again. A hero stays where the last clip has taken it. Reserved: no clip calls it.</summary>
    public void Idle()
    {
        if (!uiPreview)
        {
            Hero?.ResetBody();
        }
    }

    /// <summary>The blow falls, or the arrow leaves the bow.</summary>
    public void AttackStrike()
    {
        if (!uiPreview)
        {
            soldier?.Strike();
        }
    }

    /// <summary>The clip of an attack has ended.</summary>
    public void AttackEnd()
    {
        if (uiPreview)
        {
            actionAttackEnd?.Invoke();
        }
        else
        {
            soldier?.AttackEnd();
        }
    }

    /// <summary>Makes the field dark while a hero casts by hand, so that one sees the hero best.</summary>
    /// <param name="type">The units that become dark too, as a number of <see cref="DimmedSides"/>.</param>
    public void SkillCasting(int type)
    {
        if (!uiPreview && Hero is { IsByHand: true } hero)
        {
            castingColor = type;
            isDimming = true;
            Dim(Dimmed);
            if (hero.overlap.Exists())
            {
                // Units in front of the hero become transparent, until Tov_Action_Skill ends.
                hero.overlap.CheckOverlap = true;
            }
        }
    }

    /// <summary>
    /// Makes the field light again, if this unit's skill has made it dark. Clips may call it before the skill is over, so that one can see what it does.
    /// </summary>
    public void LightsUp()
    {
        if (isDimming)
        {
            isDimming = false;
            Dim(Colour.White);
        }
    }

    public void SkillStart() => Hero?.SkillStart();

    /// <param name="index">The number of the strike, counted from 0, for skills that strike several times.</param>
    public void SkillStrike(int index)
    {
        if (uiPreview)
        {
            actionSkillStrike?.Invoke(index);
        }
        else
        {
            Skill?.SkillStrike(index);
        }
    }

    /// <summary>The clip of the skill has ended. The field becomes light again if the skill has made it dark.</summary>
    public void SkillEnd()
    {
        if (uiPreview)
        {
            actionSkillEnd?.Invoke();
            return;
        }

        if (Hero is not { } hero)
        {
            return;
        }

        hero.SkillEnd();
        LightsUp();
    }

    /// <summary>The dead unit has fallen down. Its death was counted when the deadly hit struck.</summary>
    public void DieEnd()
    {
    }

    /// <summary>Brings an effect of the skill to the units of its last strike. Reserved: no clip calls it, since strikes bring their effects.</summary>
    /// <param name="type">The effect of the skill that acts now, as a number of <see cref="Tov_SkillEffectType"/>.</param>
    public void EffectEvent(int type)
    {
        if (!uiPreview)
        {
            Skill?.EffectEvent((Tov_SkillEffectType)type);
        }
    }

    /// <param name="type">The strength, as <see cref="Tov_CameraControl.SetShakeValue"/> counts them.</param>
    public void CameraShake(int type)
    {
        if (Camera is { } camera)
        {
            camera.SetShakeValue(type);
            camera.CameraShake();
        }
    }

    /// <param name="level">The distance, as <see cref="Tov_CameraControl.CameraZoomWithLevel"/> counts them.</param>
    public void CameraZoom(int level) => CloseLook?.CameraZoomWithLevel(Hero?.skillMan?.focus, level);

    public void CameraZoomEnd() => CloseLook?.ZoomReset();

    /// <summary>
    /// Gives light and camera back when the others may move again, unless the skill's clip has done so. A clip that was stopped, as by the hero's
    /// death, no longer can.
    /// </summary>
    public void EndSpotlight()
    {
        LightsUp();
        if (Camera is { isZooming: true } camera && camera.zoomFocus == Hero?.skillMan?.focus)
        {
            camera.ZoomReset();
        }
    }

    protected override void OnCreated() => soldier ??= Node.GetAbove<Tov_Soldier>();

    private void Dim(Colour colour)
    {
        Tov_SceneController.Instance.ChangeSceneColor(colour.R, colour.G, colour.B, colour.A);
        Tov_UnitManager.Instance.ChangeUnitColor(soldier!.Node, colour, (DimmedSides)castingColor);
    }

    // The rest is reserved: nothing uses it.

    /// <summary>Whether a state has played to its end, in spite of the name.</summary>
    public static bool isPlaying(Animator animator, string state) => animator.IsInState(state) && animator.StatePart >= 1;
}
