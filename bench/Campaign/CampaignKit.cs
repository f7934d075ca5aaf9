using Hollin.TovRPG;

namespace Bench.Campaign;

/// <summary>Gives a squad the equipment and the lanterns that players have at a stage of the campaign.</summary>
internal sealed class CampaignKit(Progress progress)
{
    /// <summary>The number of pieces that a hero wears.</summary>
    private const int Places = 4;

    /// <summary>The number of kinds of equipment for each place.</summary>
    private const int Kinds = 10;

    public Progress Progress => progress;

    public int Level => Math.Max(1, (int)MathF.Round(progress.Level));

    /// <summary>The lowest grade that allows the level, which is the same for all rarities. It needs a stage with the game's tables.</summary>
    public int Grade => HeroGrowth.AtLevel(worth: 0, Level - 1).Grade;

    /// <summary>Lights the lanterns and dresses all heroes.</summary>
    public void Fit(Tov_UserInfo player)
    {
        Array.Fill(player.skillPoint, (int)progress.Lanterns);
        int key = 1;
        int kind = 0;
        foreach (Tov_InvenHeroData hero in player.heroInven.GetItems())
        {
            for (int place = 0; place < Places; place++)
            {
                // The first pieces have the best grade. The others are a grade lower, and while the best one is the lowest there are no others.
                int grade = place < progress.Pieces ? progress.Equipment : progress.Equipment - 1;
                if (grade >= 0)
                {
                    // The ids of the equipment's table tell place, grade and kind: 10203 is the third weapon of grade 2.
                    int id = (10000 * (place + 1)) + (100 * grade) + (kind++ % Kinds) + 1;
                    player.equipInven.AddItem(Piece(id, key), countup: false);
                    hero.equipInvenKey[place] = key++;
                }
            }
        }
    }

    /// <summary>Makes a piece at its highest level, whose extra options have the middle of their values.</summary>
    public static Tov_InvenEquipData Piece(int id, int key)
    {
        var piece = new Tov_InvenEquipData { invenKey = key, equipId = id, element = -1, count = 1 };
        piece.SetData();
        piece.level = piece.maxLevel;
        OptionValue rolls = Tov_AssetLoader.Instance.GetScriptableFromFile<OptionValue>("server", nameof(OptionValue))!;
        for (int i = Tov_InvenEquipData.BaseOptions; i < piece.option.Length; i++)
        {
            piece.value[i] = rolls.Rows(0).Find(row => row.id == piece.option[i])?.value[piece.grade] ?? 0;
        }

        return piece;
    }
}
