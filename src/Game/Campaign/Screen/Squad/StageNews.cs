using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells who waits on a stage, and what a victory brings.</summary>
public sealed class StageNews : Component
{
    /// <summary>The greatest height of the leader's figure, in units of the screen. A giant is scaled down to it.</summary>
    private const float MostHeight = 205;

    /// <summary>The units of the screen for one of the world, in which figures are measured. Everybody but giants is shown at this scale.</summary>
    private const float UsualScale = 100;

    public Text stageName;

    /// <summary>The land on which the leader stands.</summary>
    public Picture land;

    /// <summary>The place for the figure of the leader. That is the boss, if there is one.</summary>
    public Node leaderPlace;

    /// <summary>The faces of those who follow the leader.</summary>
    public Picture[] enemies = [];

    /// <summary>The signs of their elements, that of the leader first.</summary>
    public Picture[] elements = [];

    /// <summary>The sign of the element that beats the leader's. Its parent says what it is.</summary>
    public Picture weakness;

    /// <summary>The power of the squads for which the stage is made.</summary>
    public Text power;

    /// <summary>The gold, the elixir and the guild coins that a victory brings.</summary>
    public Text gold, elixir, coins;

    /// <summary>Those who can be pressed: the leader, and then the others in the order of their faces. It is empty if nobody waits on the stage.</summary>
    private MapUnitPointData.Param[] shown = [];

    private ScenarioData.Param? stageRow;

    private static bool HasGoldBuff => Tov_UserInfo.Instance.guildManager.HasBuff(Tov_GuildBuff.GUILDBUFF.Gold_gold);

    /// <summary>The gold of a victory, with what the guild's buff adds.</summary>
    private int Gold
    {
        get
        {
            int plain = stageRow?.gold ?? 0;
            return HasGoldBuff ? Tov_GuildBuff.Raise(plain) : plain;
        }
    }

    /// <param name="stage">The stage, counted from 1 over the whole campaign.</param>
    /// <param name="row">The stage's row of the table.</param>
    public void Show(int stage, ScenarioData.Param? row)
    {
        stageRow = row;
        stageName.Value = Tov_Language.STR_Data(row?.name ?? "");
        power.Value = $"{Tov_Language.STR_UI("Text_power")} {Format.Number(row?.power ?? 0)}";
        gold.Value = Format.Number(Gold);
        elixir.Value = Format.Number(row?.elixir ?? 0);
        coins.Value = Format.Number(row?.gp ?? 0);
        int chapter = ((stage - 1) / Tov_Data.StagesInChapter) + 1;
        land.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("campaign", $"land-{chapter}");
        MapUnitPointData.Param[] waiting = [.. Enemies(stage)];
        shown = [.. waiting.Take(1), .. waiting.Skip(1).Where(static unit => HeroPortrait.Face(unit.unitId) != null).Take(enemies.Length)];
        ShowLeader();
        foreach ((int i, Picture enemy) in enemies.Index())
        {
            MapUnitPointData.Param? unit = shown.ElementAtOrDefault(i + 1);
            enemy.Node.SetActive(unit != null);
            enemy.Sprite = unit != null ? HeroPortrait.Face(unit.unitId) : null;
        }

        foreach ((int i, Picture sign) in elements.Index())
        {
            Tov_Nation element = ElementOf(shown.ElementAtOrDefault(i));
            sign.Node.SetActive(element != Tov_Nation.NONE);
            sign.Sprite = SignOf(element);
        }

        Tov_Nation better = Tov_Soldier_Hero.Against(ElementOf(shown.FirstOrDefault()));
        weakness.Node.Parent!.SetActive(better != Tov_Nation.NONE);
        weakness.Sprite = SignOf(better);
    }

    /// <summary>Answers a press on somebody who waits on the stage. With the leader it explains the power that is written beside him.</summary>
    /// <param name="place">0 for the leader, and from 1 on for the faces.</param>
    public void TellUnit(int place)
    {
        MapUnitPointData.Param? unit = shown.ElementAtOrDefault(place);
        if (ElementOf(unit) != Tov_Nation.NONE)
        {
            // All bosses of the campaign resist the same.
            string[] resists = unit!.boss == 1 ? [Tov_Language.STR("value_stage_boss")] : [];

            // Elsewhere this line stands alone, without a full stop.
            string[] madeFor = place == 0 ? [$"{SquadStrength.MadeFor(stageRow?.power ?? 0, PlayerSquad.Campaign(Tov_UserInfo.Instance.scenarioSquad))}."] : [];

            // The highest of its levels. The table counts them from 0, and its maxLevel is one above the highest.
            HeroNews.Tell(unit.unitId, Format.Level(unit.maxLevel), [.. resists, .. madeFor]);
        }
        else
        {
            Popups.Toast(Tov_Language.STR("value_stage_soldier"));
        }
    }

    public void TellStars() => Popups.Toast(Tov_Language.STR("value_stage_stars"));

    public void TellGold()
    {
        string line = ItemIcon.Counted((int)Tov_Property.GoldCoin, Gold);
        Popups.Toast(HasGoldBuff ? Tov_Language.STR("value_stage_gold_buff", line) : line);
    }

    public void TellElixir() => Popups.Toast(ItemIcon.Counted((int)Tov_Property.Upgrade_1, stageRow?.elixir ?? 0));

    public void TellCoins() => Popups.Toast(ItemIcon.Counted((int)Tov_Property.GuildPoint, stageRow?.gp ?? 0));

    /// <summary>Puts the leader's figure on its place. A giant is scaled down to fit.</summary>
    private void ShowLeader()
    {
        HeroPortrait.Replace(shown.FirstOrDefault()?.unitId ?? 0, leaderPlace, "idle");
        float height = leaderPlace.GetBelow<Tov_Unit>()?.height ?? 1;
        leaderPlace.LocalScale = new Vector2(Math.Min(UsualScale, MostHeight / height));
    }

    /// <summary>The sign of an element, or null for <see cref="Tov_Nation.NONE"/>. The pictures count the elements from 0.</summary>
    private static Sprite? SignOf(Tov_Nation element) => element == Tov_Nation.NONE ? null : HeroBadges.Element((int)element - 1);

    /// <summary>The element of a hero. Soldiers have neither an element nor a name.</summary>
    private static Tov_Nation ElementOf(MapUnitPointData.Param? unit) => SquadElements.Of(unit?.unitId ?? 0);

    /// <summary>All who wait on a stage. Each is listed once, the boss first and the soldiers last.</summary>
    private static IEnumerable<MapUnitPointData.Param> Enemies(int stage)
    {
        MapUnitPointData? map = Tov_AssetLoader.Instance.GetScriptableFromFile<MapUnitPointData>("mapdata", Tov_Data.MapOfStage(stage));
        return (map?.param ?? [])
            .Where(static unit => unit.unitId > 0)
            .OrderByDescending(static unit => unit.boss)
            .ThenBy(static unit => unit.unitType)
            .DistinctBy(static unit => unit.unitId);
    }
}
