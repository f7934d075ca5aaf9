using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A word that floats over a unit for a moment: a condition, a passive skill, a dodged blow.</summary>
public sealed class Tov_SkillCondition : Component
{
    /// <summary>The seconds for which the word shows.</summary>
    private const float Life = 1;

    /// <summary>The number of the picture for a dodged blow.</summary>
    private const int EvadeText = 10;

    /// <summary>The numbers of the pictures for conditions.</summary>
    private static readonly Dictionary<Tov_Condition, int> ConditionTexts = new()
    {
        [Tov_Condition.Invincible] = 0,
        [Tov_Condition.Slow] = 1,
        [Tov_Condition.Poison] = 2,
        [Tov_Condition.Silence] = 3,
        [Tov_Condition.Freezing] = 4,
        [Tov_Condition.Blood] = 8,
        [Tov_Condition.Miss] = 9,
        [Tov_Condition.Fainting] = 12,
    };

    /// <summary>The numbers of the pictures for passive skills, by the skills' ids.</summary>
    private static readonly Dictionary<int, int> PassiveTexts = new()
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

    public Picture? conditionImage;

    /// <summary>The text that names what the picture shows.</summary>
    public Text? word;

    /// <summary>The object that the word follows.</summary>
    [State]
    public Node? target;

    public void SetCondition(Tov_Condition condition, Node? target)
    {
        if (ConditionTexts.TryGetValue(condition, out int text))
        {
            string kind = Enum.TryParse($"{condition}", out Tov_SkillEffectType effect) ? $"{(int)effect}" : "";
            Show(text, Tov_Language.STR("Text_effect_" + kind), target);
        }
    }

    public void SetSkillPassiveEffect(int passiveId, Node? target)
    {
        if (PassiveTexts.TryGetValue(passiveId, out int text))
        {
            Show(text, Tov_Language.STR_Data($"skill_{passiveId}"), target);
        }
    }

    public void Evade(Node? target)
    {
        Tov_SoundManager.Play(SoundId.Miss);
        Show(EvadeText, Tov_Language.STR("Text_evade"), target);
    }

    public void SetPosition()
    {
        if (!target.Exists() || Camera.Main is not { } camera)
        {
            return;
        }

        Place place = Node.UsePlace();
        place.AnchorMin = place.AnchorMax = camera.WorldToViewport(target.Position);
        Node.LocalScale = Vector2.One;
    }

    public IEnumerator<Wait> StartAnim()
    {
        for (float began = Stage.Clock.Time; Stage.Clock.Time - began < Life;)
        {
            SetPosition();
            yield return Wait.Frame;
        }

        Node.Destroy();
    }

    private void Show(int text, string name, Node? target)
    {
        word?.Value = name;

        if (conditionImage != null)
        {
            conditionImage.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", $"FxText{text:00}");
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

/// <summary>A sign of a condition over a unit.</summary>
public sealed class Tov_ConditonUI : Component
{
    [State]
    public float width;

    protected override void OnStarted() => width = Node.GetBelow<SpriteView>()?.ActualSize.X ?? 0;
}
