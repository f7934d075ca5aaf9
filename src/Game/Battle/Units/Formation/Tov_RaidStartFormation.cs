using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Places the raid squad; heroes beyond the fifth wait in groups of their own.</summary>
public sealed class Tov_RaidStartFormation : Component
{
    public string fomationName = "";
    public int fomId;
    public Tov_FomationPoint[] points = [];
    public bool checkBound;

    public void SetUnit(Node playerRoot)
    {
    }

    public void SetHeroData(int invenKey, Tov_Soldier_Hero hero)
    {
    }
}
