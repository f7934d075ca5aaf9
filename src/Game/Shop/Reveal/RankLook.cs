using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The pictures and the sound with which a draw presents each rank, from 0 (D) to 5 (S+).</summary>
internal static class RankLook
{
    public const int A = 3, S = 4, SPlus = 5;

    private static Tov_AssetLoader Assets => Tov_AssetLoader.Instance;

    public static Sprite? Rays(int rank) => Assets.GetSpriteFromFile("menuui", $"gachafx_{rank:00}");

    public static Sprite? Card(int rank) => Assets.GetSpriteFromFile("menuui", $"draw-card-{rank}");

    public static SoundId Sound(int rank) => SoundId.RevealD + rank;

    public static int OfHero(int heroId) => Math.Max(0, (Tov_Data.Instance.GetHeroParam(heroId)?.worth ?? 0) - 1);
}
