namespace Hollin.TovRPG;

/// <summary>What the conductor needs to know of a mode to stage it.</summary>
/// <param name="Screen">Template of the screen in package "interface"; null when the scene brings one.</param>
/// <param name="Rules">Makes the mode's rules.</param>
/// <param name="Wait">Game seconds from the set-up to the beginning.</param>
/// <param name="Leave">Where the player goes afterwards; null stays.</param>
internal sealed record BattleMode(string? Screen, Func<Tov_SceneController, Tov_GameScene>? Rules, float Wait = 0.5f, Action<Tov_GameManager>? Leave = null)
{
    private static readonly Dictionary<Tov_SceneGameType, BattleMode> Known = new()
    {
        [Tov_SceneGameType.Scenario] = new("ScenarioUI", static conductor => new Tov_ScenarioScene(conductor), Leave: static game =>
        {
            game.Stage.Preferences.Set(PreferenceKey.PowerSaver, 0);
            game.SetWorldScene((int)Tov_MenuType.ScenarioMap);
        }),
    };

    /// <summary>A mode without rules of its own plays on the campaign's screen.</summary>
    public static BattleMode Of(Tov_SceneGameType type) => Known.GetValueOrDefault(type) ?? new("ScenarioUI", null);
}
