using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets the clips of a skill's visual effects call the skill.</summary>
public sealed class Tov_Skill_AnimEvent : Component
{
    public Tov_ActiveSkill? activeSkill;

    public void EffectEvent(int type) => activeSkill?.EffectEvent((Tov_SkillEffectType)type);

    public void SkillAnimEnd() => activeSkill?.SkillAnimEnd(Node);
}

/// <summary>
/// Shows a skill's name as a picture, if there is one. The game's skills have none, since their banner has the name in the player's language.
/// </summary>
public sealed class Tov_SkillStart : Component
{
    public SpriteView? skillSprite;
    public string spritename = "skillname_";

    /// <summary>Nothing calls it at present.</summary>
    public void SetSkill(int id)
    {
        skillSprite?.Sprite = Tov_AssetLoader.Instance.Find<Sprite>("effect", spritename + id.ToString(CultureInfo.InvariantCulture));
    }
}

/// <summary>Turns its object at a constant speed.</summary>
public sealed class Tov_SkillEffect : Component
{
    private const float DegreesPerFrame = -5;

    protected override void OnUpdate() => Node.LocalRotation += new Vector3(0, 0, DegreesPerFrame);
}

/// <summary>Korean names of what active skills do.</summary>
public static class Tov_SkillEffectTypeName
{
    private static readonly string[] Names =
    [
        "없음", "넉백", "에어본", "날리기", "당기기", "기절", "얼리기", "감전", "침묵", "미스", "슬로우", "흡혈",
        "중독", "무적", "힐", "공업", "속업", "방업", "공감", "속감", "방감", "소환", "출혈",
    ];

    public static string GetName(int type) => Names.ElementAtOrDefault(type) ?? "";
}
