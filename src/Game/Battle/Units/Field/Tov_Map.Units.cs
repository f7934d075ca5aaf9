using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Makes units, wares and walkers from the points of a map.
public sealed partial class Tov_Map
{
    /// <summary>Makes the units, wares and walkers of a group.</summary>
    /// <param name="group">The parent of the group's points.</param>
    /// <param name="groupName">The name under which the units are registered, if it isn't the group's own. Waves of the same points need one each.</param>
    public void LoadUnit(Node group, string? groupName = null)
    {
        foreach (Tov_MapUnitPoint point in group.GetAllBelow<Tov_MapUnitPoint>())
        {
            if (point.unitId > 0)
            {
                MakeUnit(point, group.Name, groupName ?? group.Name);
            }
        }

        foreach (Tov_MapWarePoint point in group.GetAllBelow<Tov_MapWarePoint>())
        {
            Tov_MapObjectManager.Instance.Make(point, wareRoot);
        }

        foreach (Tov_MapNPCPoint point in group.GetAllBelow<Tov_MapNPCPoint>())
        {
            MakeWalker(point);
        }
    }

    /// <summary>Makes the unit of a point.</summary>
    /// <param name="point">The point.</param>
    /// <param name="mapGroup">The name of the point's group on the map. The unit is put under an object of that name.</param>
    /// <param name="groupName">The name of the group in which the unit is registered. It is usually the same.</param>
    internal void MakeUnit(Tov_MapUnitPoint point, string mapGroup, string groupName)
    {
        if (Copy(point) is not { } unit)
        {
            return;
        }

        unit.Name = $"{mapGroup}_{unit.Name}";
        unit.Position = point.Node.Position;
        if (unit.Get<Tov_Soldier>() is not { } soldier)
        {
            // A unit that doesn't fight is put among the wares. No map of the game has one.
            unit.Layer = (int)point.side;
            unit.Tag = point.side.ToString();
            unit.Parent = wareRoot;
            return;
        }

        soldier.level = Chance.Whole(point.minLevel, point.maxLevel);
        soldier.grade = point.grade;
        soldier.JoinSide(point.side);
        Tov_UnitManager.Instance.AddUnitInGroup(groupName, unit);

        // A neutral unit would stay without a parent. No map of the game has one.
        if (point.side != Tov_SideLayer.Neutral)
        {
            Node root = point.side == Tov_SideLayer.Player ? playerRoot : enemyRoot;
            unit.Parent = root.Find(mapGroup) ?? root.AddChild(mapGroup);
        }

        SetNumbers(soldier, point);

        // A stage's boss and its escort come later.
        bool comesLater = soldier is Tov_Soldier_Hero
            ? point.boss && Tov_SceneController.Instance.sceneGameType == Tov_SceneGameType.Scenario
            : mapGroup == Squad.BossGroup;
        unit.SetActive(!comesLater);
    }

    private Node? Copy(Tov_MapUnitPoint point)
    {
        bool isHero = point.unitType == Tov_MapUnitPoint.MapUnitType.Hero;
        point.unitObject = Tov_AssetLoader.Instance.GetObjectFromFile(isHero ? "hero" : "soldier", $"{point.unitId}");
        if (point.unitObject == null)
        {
            Log.Error($"The point {point.Node.Path} asks for the unit {point.unitId}, which isn't there");
            return null;
        }

        return Stage.Copy(point.unitObject);
    }

    /// <summary>Gives a unit its numbers: those of its level, multiplied by the point's factors.</summary>
    private void SetNumbers(Tov_Soldier soldier, Tov_MapUnitPoint point)
    {
        var hero = soldier as Tov_Soldier_Hero;
        if (hero != null)
        {
            point.SetHeroData(hero);
            hero.autoSkill = point.side == Tov_SideLayer.Enemy && enemyAutoSkill;
        }
        else
        {
            StrengthenSoldier(soldier, point);
        }

        soldier.SetSoldier();

        // In these modes everybody stays on the map's ground. The army of a stage marches on beyond it. So far no duel has units from points.
        soldier.KeepFromFieldEnds(Tov_SceneController.Instance.sceneGameType
            is Tov_SceneGameType.PVP or Tov_SceneGameType.Week or Tov_SceneGameType.Raid or Tov_SceneGameType.Top);
        soldier.status.AddPerStatus(point.settingStatus);

        // Attack and defence stay those of the template here. Buffs are measured by them, so a flag adds as much to a strong enemy as to a weak one
        // of the same kind. Stages are balanced with that.
        soldier.originalStatus.health = soldier.status.health;
        if (hero != null)
        {
            // A factor of 1, which changes nothing elsewhere, means here that the skill isn't charged at all.
            hero.skillCool = point.settingStatus.skillCool == 1 ? 0 : hero.maxCool * point.settingStatus.skillCool;
        }
    }

    /// <summary>Adds to a soldier's numbers what its level brings, and gives it its size.</summary>
    private static void StrengthenSoldier(Tov_Soldier soldier, Tov_MapUnitPoint point)
    {
        // Soldiers' levels are the numbers of stages, so they count from 1 like the table's rows. Only heroes count from 0.
        // The table has no heroes, so its kinds begin with the swordsman at 0.
        int kind = point.unitType - Tov_MapUnitPoint.MapUnitType.Sword;
        if (Tov_Data.Instance.GetSoldierUpData(soldier.level, kind, point.unitId)?.value is [var attack, var health, ..])
        {
            soldier.status.attack += attack;
            soldier.status.health += health;
        }

        soldier.Node.LocalScale = new Vector2(point.applyScale ? point.bossScale : 1);
    }

    /// <summary>Makes a neutral walker, such as a cart or a rabbit.</summary>
    private void MakeWalker(Tov_MapNPCPoint point)
    {
        Node walker = Stage.Copy(point.npcObject);
        walker.Position = point.Node.Position;
        walker.Layer = BattleLayers.NPC;
        walker.Parent = npcRoot;
        if (walker.Get<Tov_NPC>() is { } npc)
        {
            npc.speed = point.speed;
            npc.ID = point.npcID;
            npc.direction = point.toLeft ? -Vector2.UnitX : Vector2.UnitX;
            npc.SetNPC();
        }

        Tov_NPCManager.Instance.AddObject(walker);
    }
}
