using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The part of a cast to which a cue belongs. Strikes count on from <see cref="FirstStrike"/>.</summary>
public enum CueMoment
{
    /// <summary>The hero takes aim, and everybody else stands still.</summary>
    Aim,

    /// <summary>The skill begins to work.</summary>
    Start,

    /// <summary>The first blow of the skill falls, or one of its shots or summons hits.</summary>
    FirstStrike,
}

/// <summary>Where the effect of a cue shows.</summary>
public enum CuePlace
{
    /// <summary>In front of the hero, in the direction in which it looks.</summary>
    Field,

    /// <summary>On every unit that is struck or helped.</summary>
    Targets,
}

/// <summary>A picture, a sound or a shake of a skill.</summary>
[Record]
public sealed class SkillCue
{
    /// <summary>
    /// Effects are smaller if there are more targets than this, so that one can still see who was struck. Two targets get the full size, and three a
    /// slightly smaller one.
    /// </summary>
    private const float FewTargets = 2.5f;

    /// <summary>A <see cref="CueMoment"/>, as a number because strikes count on from the last one.</summary>
    public int moment = (int)CueMoment.Start;

    /// <summary>The seconds from the moment until the cue.</summary>
    public float time;

    /// <summary>The template of the effect. A copy removes itself when it has played.</summary>
    public Node? effect;

    public CuePlace place;

    /// <summary>The distance from the cue's place, in world units.</summary>
    public Vector2 at;

    /// <summary>The factor on the effect's own size.</summary>
    public float size = 1;

    /// <summary>The id of the sound, or 0 for none.</summary>
    public int sound;

    /// <summary>The strength of the camera's shake, 1 to 5, or 0 for none. It shakes only for the player's heroes.</summary>
    public int shake;

    /// <summary>Plays the cue at once. The skill calls it when <see cref="moment"/> and <see cref="time"/> have come.</summary>
    public void Play(Tov_ActiveSkill skill)
    {
        if (effect != null)
        {
            Vector2[] places = [.. Places(skill)];
            bool isCrowded = place == CuePlace.Targets && places.Length > FewTargets;
            float scale = isCrowded ? size * MathF.Sqrt(FewTargets / places.Length) : size;
            foreach (Vector2 where in places)
            {
                Show(effect, where, scale, skill);
            }
        }

        if (sound > 0)
        {
            Tov_SoundManager.Instance.PlayAudio(sound, loop: false);
        }

        bool shakes = shake > 0 && skill.soldier.sideLayer == Tov_SideLayer.Player;
        if (shakes && Tov_SceneController.InstanceOrNone?.camControl is { } camera)
        {
            camera.SetShakeValue(shake);
            camera.CameraShake();
        }
    }

    private IEnumerable<Vector2> Places(Tov_ActiveSkill skill)
    {
        if (place == CuePlace.Field)
        {
            return [skill.Node.ToWorld(at)];
        }

        return skill.targetSoldier.Where(static target => target.Exists()).Select(target => target.Node.Position + target.PictureShift + at);
    }

    private void Show(Node template, Vector2 where, float scale, Tov_ActiveSkill skill)
    {
        Node shown = skill.Stage.Copy(template, before: copy =>
        {
            copy.LocalPosition = where;
            copy.LocalScale *= scale;
            copy.LocalRotation = new Vector3(0, skill.Node.Right.X < 0 ? 180 : 0, 0);
        });
        if (skill.IsPreview)
        {
            skill.ShowInMenu(shown);
        }
    }
}
