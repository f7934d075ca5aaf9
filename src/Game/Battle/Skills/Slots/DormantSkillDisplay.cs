using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Pieces for the look of skills that neither code nor templates use. What a skill shows are its cues (SkillCue).

/// <summary>Lets the clips of a skill's visual effects call the skill.</summary>
public sealed class Tov_Skill_AnimEvent : Component
{
    /// <summary>The skill, which the effect's template names.</summary>
    public Tov_ActiveSkill? activeSkill;

    public void EffectEvent(int type) => activeSkill?.EffectEvent((Tov_SkillEffectType)type);

    public void SkillAnimEnd() => activeSkill?.SkillAnimEnd(Node);
}

/// <summary>Shows a skill's name as a picture. The game has no such pictures, since it shows the names in the player's language.</summary>
public sealed class Tov_SkillStart : Component
{
    public SpriteView? skillSprite;

    /// <summary>The name of the pictures, before the skill's id.</summary>
    public string spritename = "skillname_";

    public void SetSkill(int id)
    {
        skillSprite?.Sprite = Tov_AssetLoader.Instance.Find<Sprite>("effect", spritename + id.ToString(CultureInfo.InvariantCulture));
    }
}

/// <summary>Turns its object by the same angle in each frame, also while the game's time stands still.</summary>
public sealed class Tov_SkillEffect : Component
{
    private const float DegreesPerFrame = -5;

    protected override void OnUpdate() => Node.LocalRotation += new Vector3(0, 0, DegreesPerFrame);
}

/// <summary>Korean names of what active skills do, for developers. Players read the texts of the skills instead.</summary>
public static class Tov_SkillEffectTypeName
{
    /// <summary>The names in the order of <see cref="Tov_SkillEffectType"/>. That of <c>Vomiting</c> means draining blood.</summary>
    private static readonly string[] Names =
    [
        "없음", "넉백", "에어본", "날리기", "당기기", "기절", "얼리기", "감전", "침묵", "미스", "슬로우", "흡혈",
        "중독", "무적", "힐", "공업", "속업", "방업", "공감", "속감", "방감", "소환", "출혈",
    ];

    /// <summary>The name of an effect, or an empty text if there is no such effect.</summary>
    public static string GetName(int type) => Names.ElementAtOrDefault(type) ?? "";
}
