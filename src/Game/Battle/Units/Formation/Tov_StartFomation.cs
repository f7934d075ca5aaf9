using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Places the player's squad for a stage, a week dungeon or the tower.</summary>
public class Tov_StartFomation : Component
{
    public string fomationName = "";
    public int fomId;

    /// <summary>Tells which squad; the map writes it.</summary>
    public Tov_SceneGameType gameType;

    public Tov_FomationPoint[] points = [];

    /// <summary>Keeps the squad within the field's band.</summary>
    public bool checkBound;

    /// <summary>The heroes take grade and level of their points.</summary>
    public bool mapTest = true;

    public virtual void SetUnit(Node playerRoot)
    {
    }

    /// <summary>Gives a hero the numbers of the player's own.</summary>
    public virtual void SetHeroData(int invenKey, Tov_Soldier_Hero hero)
    {
    }
}
