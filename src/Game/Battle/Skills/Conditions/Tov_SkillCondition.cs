using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A word that floats over a unit for a moment: a condition, a passive skill, a dodged blow.</summary>
public sealed class Tov_SkillCondition : Component
{
    /// <summary>The seconds for which the word shows.</summary>
    private const float Life = 1;

    /// <summary>The number of the sign for a dodged blow.</summary>
    private const int EvadePicture = 10;

    /// <summary>
    /// The number of each condition's sign, and the skill effect that brings the condition. Their name is the same, and the texts keep it with the effect.
    /// </summary>
    private static readonly Dictionary<Tov_Condition, (int Picture, Tov_SkillEffectType Effect)> Conditions = new()
    {
        [Tov_Condition.Invincible] = (0, Tov_SkillEffectType.Invincible),
        [Tov_Condition.Slow] = (1, Tov_SkillEffectType.Slow),
        [Tov_Condition.Poison] = (2, Tov_SkillEffectType.Poison),
        [Tov_Condition.Silence] = (3, Tov_SkillEffectType.Silence),
        [Tov_Condition.Freezing] = (4, Tov_SkillEffectType.Freezing),
        [Tov_Condition.Blood] = (8, Tov_SkillEffectType.Blood),
        [Tov_Condition.Miss] = (9, Tov_SkillEffectType.Miss),
        [Tov_Condition.Fainting] = (12, Tov_SkillEffectType.Fainting),
    };

    /// <summary>The numbers of the signs for passive skills, by the skills' ids. A skill that lets its name rise must be listed.</summary>
    private static readonly Dictionary<int, int> PassivePictures = new()
    {
        [2001] = 15,
        [2002] = 14,
        [2003] = 13,
        [2007] = 11,
        [2012] = 7,
        [2015] = 6,
        [2020] = 5,
        [2021] = 21,
        [2022] = 20,
        [2023] = 19,
        [2026] = 18,
        [2030] = 17,
        [2031] = 16,
    };

    /// <summary>The small sign before the word.</summary>
    public Picture? conditionImage;

    /// <summary>The word itself, in the player's language.</summary>
    public Text? word;

    /// <summary>The object that the word follows.</summary>
    [State]
    public Node? target;

    /// <summary>Shows the name of a condition over a unit. One that isn't listed above shows nothing, and is logged.</summary>
    public void SetCondition(Tov_Condition condition, Node? target)
    {
        if (Conditions.TryGetValue(condition, out (int Picture, Tov_SkillEffectType Effect) name))
        {
            Show(name.Picture, Tov_Language.STR($"Text_effect_{(int)name.Effect}"), target);
        }
        else
        {
            Log.Error($"The condition {condition} has no picture for its name");
            Node.Destroy();
        }
    }

    /// <summary>Shows the name of a passive skill over a unit. One that isn't listed above shows nothing, and is logged.</summary>
    public void SetSkillPassiveEffect(int passiveId, Node? target)
    {
        if (PassivePictures.TryGetValue(passiveId, out int picture))
        {
            Show(picture, Tov_Language.STR_Data($"skill_{passiveId}"), target);
        }
        else
        {
            Log.Error($"The passive skill {passiveId} has no picture for its name");
            Node.Destroy();
        }
    }

    /// <summary>Tells that a unit has dodged a blow.</summary>
    public void Evade(Node? target)
    {
        Tov_SoundManager.Play(SoundId.Miss);
        Show(EvadePicture, Tov_Language.STR("Text_evade"), target);
    }

    /// <summary>Places the word where the camera sees its target.</summary>
    public void SetPosition()
    {
        if (target.Exists())
        {
            OverTarget.Hold(Node, target.Position);
            Node.LocalScale = Vector2.One;
        }
    }

    /// <summary>Follows the target for the word's life, and then removes the word.</summary>
    public IEnumerator<Wait> StartAnim()
    {
        float began = Stage.Clock.Time;
        while (Stage.Clock.Time - began < Life)
        {
            SetPosition();
            yield return Wait.Frame;
        }

        Node.Destroy();
    }

    private void Show(int picture, string name, Node? target)
    {
        word?.Value = name;
        if (conditionImage != null)
        {
            conditionImage.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", $"FxText{picture:00}");
            conditionImage.UseSpriteSize();
        }

        this.target = target;
        foreach (Tov_SkillCondition other in Node.Parent?.GetAllBelow<Tov_SkillCondition>() ?? [])
        {
            // The same word that already floats over the unit is removed. Otherwise many quick hits would pile up words.
            if (other != this && other.target == target && other.word?.Value == name)
            {
                other.Node.Destroy();
            }
        }

        StartRoutine(StartAnim());
    }
}

/// <summary>A sign of a condition over a unit, which knows its own width. Reserved: no sign has it.</summary>
public sealed class Tov_ConditonUI : Component
{
    /// <summary>The width of the sign's picture in world units.</summary>
    [State]
    public float width;

    protected override void OnStarted() => width = Node.GetBelow<SpriteView>()?.ActualSize.X ?? 0;
}
