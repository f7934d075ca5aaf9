namespace ContentBuilder.Tables;

/// <summary>
/// How strong the waves of the guild raid are. The attack and the health that units have at their level are multiplied by the factors here. In other battles
/// they follow from a strength, as <see cref="Balance"/> says.
/// </summary>
internal static class RaidBalance
{
    /// <summary>The soldiers beside the boss. Skills that hit many score once for each, so their number moves the scores more than anything else.</summary>
    public const int Soldiers = 3;

    /// <summary>The seconds from wave to wave.</summary>
    public const int WaveSeconds = 30;

    /// <summary>The level of the first wave, from 0 for the boss and from 1 for the soldiers, and the wave's factors on attack and health.</summary>
    public const int Level = 30;
    public const float Attack = 2.5f;
    public const float Health = 7;

    /// <summary>What each further wave adds to these three.</summary>
    public const int LevelPlus = 10;
    public const float AttackPlus = 0.25f;
    public const float HealthPlus = 1.5f;
}
