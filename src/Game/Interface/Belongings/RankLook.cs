using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The ranks from 0 (D) to 5 (S+), with the pictures and the sound by which a draw presents each.</summary>
public static class RankLook
{
    /// <summary>Ranks with rules or looks of their own.</summary>
    public const int A = 3, S = 4, SPlus = 5;

    private static Tov_AssetLoader Assets => Tov_AssetLoader.Instance;

    /// <summary>The light behind a result.</summary>
    public static Sprite? Rays(int rank) => Assets.GetSpriteFromFile("menuui", $"gachafx_{rank:00}");

    /// <summary>The back of a card that hasn't turned yet.</summary>
    public static Sprite? Card(int rank) => Assets.GetSpriteFromFile("menuui", $"draw-card-{rank}");

    /// <summary>The sound with which a card turns.</summary>
    public static SoundId Sound(int rank) => SoundId.RevealD + rank;

    /// <summary>The rank of a hero, by the hero's id. For an unknown one it is 0.</summary>
    public static int OfHero(int heroId)
    {
        // The heroes' table counts ranks from 1.
        int worth = Tov_Data.Instance.GetHeroParam(heroId)?.worth ?? 0;
        return Math.Max(0, worth - 1);
    }
}
