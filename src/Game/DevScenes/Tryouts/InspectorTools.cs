using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>Loads a sprite from the packages that came with the program, not from downloaded ones.</summary>
public sealed class SpriteChange : Component
{
    public SpriteView image;

    [State]
    public Sprite? sp;

    protected override void OnStarted() => image.Sprite = sp = Stage.Packages.Open("dev")?.Get<Sprite>("soldier_a000");
}

/// <summary>Copies the colour of its object's sprite, for the panel to show.</summary>
public sealed class CheckColor : Component
{
    [State]
    public Colour color;

    protected override void OnStarted() => OnUpdate();

    protected override void OnUpdate() => color = Get<SpriteView>()!.Colour;
}

/// <summary>Finds a single-target skill and its box, for the panel to show.</summary>
public sealed class Tov_SingleSkillEditor : Component
{
    [State]
    public BoxCollider? mCollider;

    [State]
    public Tov_ActiveSkill_Single? singleSkill;

    /// <summary>Does the same as <see cref="GetColliderValue"/>. The scene tries out buttons too, and has one for each of the two names.</summary>
    public void SetColliderValue() => GetColliderValue();

    /// <summary>Fetches the box and the skill from the object into the two fields.</summary>
    public void GetColliderValue()
    {
        mCollider = Get<BoxCollider>();
        singleSkill = Get<Tov_ActiveSkill_Single>();
    }
}

/// <summary>Writes out what the tools of its scene hold, as an editor's inspector would.</summary>
public sealed class InspectorPanel : Component
{
    public Text text;
    public SpriteChange sprite;
    public CheckColor colour;
    public Tov_SingleSkillEditor skill;

    /// <summary>Two records without a meaning of their own. They show how the panel writes out records.</summary>
    private readonly PlayerInfo player = new() { Name = "Cinder", Age = 19, Race = CharacterType.Human };
    private readonly MyClass sample = new() { i = 1, str = "one" };

    protected override void OnStarted()
    {
        sprite.Node.SetIcon(IconManager.LabelIcon.Green);
        skill.Node.SetIcon(IconManager.Icon.DiamondRed);
    }

    protected override void OnUpdate() => text.Value = FormattableString.Invariant($"""
        Sprite: {sprite.sp}, marked {IconManager.IconOf(sprite.Node)}
        Colour: {colour.color.R:0.00} {colour.color.G:0.00} {colour.color.B:0.00} {colour.color.A:0.00}
        Skill: {skill.singleSkill?.skillName ?? "not fetched"}, marked {IconManager.IconOf(skill.Node)}
        Box: {(skill.mCollider is { } box ? FormattableString.Invariant($"{box.Size.X:0.0} by {box.Size.Y:0.0}") : "not fetched")}
        Player: {player.Name}, {player.Age}, {player.Race}
        Sample: {sample.i}, {sample.str}
        """);
}
