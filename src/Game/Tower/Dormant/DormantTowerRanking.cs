using Stagecraft;

namespace Hollin.TovRPG;

// DormantTowerPopups.cs says why this folder is kept.

/// <summary>A ranking of the tower. Reserved: no screen of the game shows it, since each tower has a <see cref="Tov_TowerRankingPage"/>.</summary>
public sealed class Tov_TopRankingPage : Component
{
    /// <summary>Its rows are <see cref="Tov_TopRankItem"/>s.</summary>
    public CellList rankObject;

    [State]
    public List<Tov_TopRankUser> rankUsers = [];

    public void SetPage() => rankObject.Show(rankUsers, static (Tov_TopRankItem item, Tov_TopRankUser user) => item.SetInfo(user));

    public void ScrollTop() => StartRoutine(rankObject.view!.GlideTo(height: 1));

    public void ScrollBottom() => StartRoutine(rankObject.view!.GlideTo(height: 0));
}

/// <summary>A row of this ranking.</summary>
public sealed class Tov_TopRankItem : Component
{
    // Each has an entry for the first three ranks, and a last one for all others.
    private static readonly string[] rankIconName = ["nara_015_3", "nara_015_4", "nara_015_5", "nara_015_6"];
    private static readonly Colour[] rankColor = [new(0.12f, 0, 1, 0.37f), new(0.1f, 1, 0.5f, 0.34f), new(1, 0.5f, 0, 0.35f), new(0, 0, 0, 0.37f)];
    private static readonly Colour[] rankNumColor = [new(0.99f, 1, 0, 1), new(1, 1, 1, 1), new(1, 0.82f, 0.5f, 1), new(0.89f, 0.87f, 0.72f, 1)];

    public Picture rankIcon;
    public Text rankNum, userName, floorNum, guildName;

    public void SetInfo(Tov_TopRankUser row)
    {
        int look = Math.Clamp(row.rank - 1, 0, rankIconName.Length - 1);
        rankIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", rankIconName[look]);
        rankNum.Value = Tov_Language.STR("value_player_pvp_rank", Format.Number(row.rank));
        rankNum.Colour = rankNumColor[look];
        userName.Value = Text.Escape(row.name);
        guildName.Value = Text.Escape(row.guildName);
        floorNum.Value = Tov_Language.STR_C("value_Floor", Ink.Plain, Format.Number(row.floor));
        Get<Picture>()?.Colour = rankColor[look];
    }
}

/// <summary>The first player who has cleared a floor. Reserved: no screen of the game shows it.</summary>
public sealed class Tov_TopFloorRankItem : Component
{
    public Text userName;

    public void SetInfo(Tov_TopRankUser row) => userName.Value = Text.Escape(row.name);
}
