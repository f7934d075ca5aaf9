using System.Reflection;

namespace Hollin.TovRPG;

/// <summary>
/// Marks a <see cref="Tov_GameScene"/> as the rules of a mode. The conductor finds the class by this mark, so there is no list of modes.
/// </summary>
/// <param name="type">The mode.</param>
/// <param name="screen">The template of the mode's screen in package "interface", or null if the scene has one already.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class BattleModeAttribute(Tov_SceneGameType type, string? screen) : Attribute
{
    private static readonly Dictionary<Tov_SceneGameType, BattleModeAttribute> Known = FindAll().ToDictionary(static mode => mode.Type);

    /// <summary>The class that bears the mark, or null for a mode without rules.</summary>
    private Type? rules;

    public Tov_SceneGameType Type => type;

    public string? Screen => screen;

    /// <summary>Game seconds from the moment at which the field can be seen until the fight begins.</summary>
    public float StartDelay { get; set; } = 0.5f;

    /// <summary>The mark of a mode. One without rules, such as a developer's test, uses the campaign's screen.</summary>
    internal static BattleModeAttribute Of(Tov_SceneGameType type) => Known.GetValueOrDefault(type) ?? new(type, "ScenarioUI");

    internal Tov_GameScene? MakeRules(Tov_SceneController conductor) => rules == null ? null : (Tov_GameScene?)Activator.CreateInstance(rules, conductor);

    private static IEnumerable<BattleModeAttribute> FindAll()
    {
        foreach (Type rules in typeof(Tov_GameScene).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Tov_GameScene))))
        {
            if (rules.GetCustomAttribute<BattleModeAttribute>() is { } mode)
            {
                mode.rules = rules;
                yield return mode;
            }
        }
    }
}
