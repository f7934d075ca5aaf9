using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Gives the gallery's drop icons a wounded hero to fly to.</summary>
public sealed class DropIconsPage : Component
{
    public Tov_InGameUI_HeroSlot slot;
    public Tov_Soldier_Hero hero;

    protected override void OnStarted()
    {
        DevScenes.TestManager.Enlist(hero.Node, Tov_SideLayer.Player, asHero: true);
        hero.status.health = hero.MaxHp() / 2;
        slot.hero = hero;
        slot.SetHero(hero.unit.id, grade: 0, level: 0, overpower: 0);
    }

    protected override void OnUpdate() => slot.Run();
}
