using Stagecraft;

namespace Hollin.TovRPG;

// What shows over the unit when it gets a condition, uses a passive skill or dodges a blow.
public sealed partial class Tov_ConditionManager
{
    /// <summary>What shows over the unit's head.</summary>
    public Tov_UnitUIManager? uiManager => soldier.UnitUIManager;

    /// <summary>Only shows the sign that the unit comes back to life. The unit itself gets up in <see cref="Tov_Soldier.SetRevival"/>.</summary>
    public void Revival() => uiManager?.AddCondition(Tov_Condition.revival);

    /// <summary>Lets the name of a condition rise over a hero.</summary>
    public void ConditionNameObject(Tov_Condition condition) => MakeWord()?.SetCondition(condition, uiManager!.posObject);

    /// <summary>Lets the name of a passive skill rise over a hero.</summary>
    public void PassiveNameObject(int passiveId) => MakeWord()?.SetSkillPassiveEffect(passiveId, uiManager!.posObject);

    /// <summary>Lets the word for a dodged blow rise over a hero.</summary>
    public void EvadeNameObject() => MakeWord()?.Evade(uiManager!.posObject);

    /// <summary>
    /// Makes the word that rises over a hero, such as the name of a condition. Soldiers only have the sign beside their gauge. While the controls are hidden there
    /// is no word.
    /// </summary>
    private Tov_SkillCondition? MakeWord()
    {
        bool hasWords = uiManager != null && soldier.unit.unitType == Tov_UnitType.HERO;
        return hasWords && Tov_SceneController.InstanceOrNone?.gameUI?.uiPosition is { IsActive: true } place
            ? Tov_AssetLoader.Instance.InstantiateFromFile("ingameui", "FxTextBuff", place)?.Get<Tov_SkillCondition>()
            : null;
    }
}
