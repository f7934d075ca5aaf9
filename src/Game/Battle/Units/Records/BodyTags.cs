namespace Hollin.TovRPG;

/// <summary>The tags of units' bodies, by which shots tell whom they hit.</summary>
internal static class BodyTags
{
    public const string Player = "PlayerBody", Enemy = "EnemyBody";

    public static string Of(Tov_SideLayer side) => side == Tov_SideLayer.Enemy ? Enemy : Player;
}
