using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Puppets.Kit;
using ContentBuilder.Tables;
using Hollin.TovRPG;

namespace ContentBuilder.Puppets;

/// <summary>Makes the portraits that screens and dialogues show, by the id of whom they show.</summary>
public sealed class PortraitStep : IStep
{
    private const string Dungeons = "content/tables/data/WeekDungeonInfo.csv";

    // The packages to which the portraits go.
    private const string Icons = "heroicon";
    private const string Thumbnails = "uicharacterthumnail";
    private const string Interface = "interface";

    /// <summary>The package of those who have lines in the stories. Their portraits have no ground.</summary>
    private const string Speakers = "speaker";

    /// <summary>The size inside the frame of a hero card. All sizes are in window units.</summary>
    private static readonly Vector2 Card = new(92, 105);

    private static readonly Vector2 Small = new(60);
    private static readonly Vector2 Medallion = new(128);

    /// <summary>The size of a portrait in a window of a tower. Hats may rise above it.</summary>
    private static readonly Vector2 AtWindow = new(50, 75);

    private static readonly Vector2 Large = new(168, 200);
    private static readonly Vector2 Speaker = new(470, 400);
    private static readonly Vector2 AboveBox = new(200, 170);

    /// <summary>The stage manager, who looks over the edge of boxes that have no picture of their own.</summary>
    private const int StageManager = 9101;

    /// <summary>The ids of the cast and the bosses, who all speak.</summary>
    private const int FirstOfCast = 9000, AfterCast = 9200;

    /// <summary>The heroes who speak too.</summary>
    private static readonly int[] SpeakingHeroes = [1001, 3001];

    /// <summary>
    /// The portraits that every player can choose for a profile, by number, and whom they show. There are <see cref="Tov_Popup_ProfileSelect.ForEverybody"/>.
    /// </summary>
    private static readonly (int Profile, int Look)[] Profiles = [(1, 9101), (2, 9106), (3, 9103)];

    /// <summary>The portraits of the troops, and the soldiers whom they show.</summary>
    private static readonly (string Name, int Look)[] Troops = [("Thumbnail_Sword00", 11001), ("Thumbnail_Spear00", 12001), ("Thumbnail_Archer00", 13001)];

    public string Name => "portraits";

    public IEnumerable<string> Inputs => [PuppetStep.Art, Dungeons];

    public void Make(string root, Output output)
    {
        var kit = new PuppetKit(Path.Combine(root, PuppetStep.Art));
        if (KitCheck.Faults(kit).Any())
        {
            // The step that makes the puppets tells the faults.
            return;
        }

        Look Find(int id) => kit.Looks.First(look => look.Id == id);
        var portraits = new Portraits(kit);
        kit.Looks.AsParallel().ForAll(look => Add(portraits, look, output));
        foreach ((int profile, int id) in Profiles)
        {
            AddSmall(portraits, $"{profile}", Find(id), output);
        }

        foreach ((string name, int id) in Troops)
        {
            output.Add(Thumbnails, portraits.Draw(name, Find(id), Small));
        }

        output.Add(Interface, portraits.Draw("stage-manager", Find(StageManager), AboveBox, cutOut: true));

        // What is wrong with this table is told by the step of the tables, also a boss whom nobody knows. Its ids and elements count from 1, and the pictures'
        // names from 0.
        foreach (WeekDungeonInfo.Param dungeon in new RowReader(root, static _ => { }).Read<WeekDungeonInfo.Param>(Dungeons))
        {
            if (kit.Looks.FirstOrDefault(look => look.Id == dungeon.heroId) is { } boss)
            {
                output.Add(Interface, portraits.Draw($"WeekHeroIcon{dungeon.id - 1}", boss, Medallion, round: true));
                output.Add(Interface, portraits.Draw($"UI_InWeek_Win0{dungeon.nation - 1}", boss, Large));
            }
        }
    }

    /// <summary>Adds all portraits of a look that any screen asks for.</summary>
    private static void Add(Portraits portraits, Look look, Output output)
    {
        AddSmall(portraits, $"{look.Id}", look, output);
        output.Add(Thumbnails, portraits.Draw($"{look.Id}", look, Medallion, round: true));
        if (look.Kind == "hero")
        {
            // Screens ask for the card's picture by two names.
            output.Add(Icons, portraits.Draw($"{look.Id}", look, Card));
            output.Add(Icons, portraits.Draw($"{look.Id}_1", look, Card));
            output.Add(Icons, portraits.Draw($"{look.Id}_w", look, AtWindow, cutOut: true));
            output.Add(Thumbnails, portraits.Draw($"{look.Id}b", look, Large, pixelsPerUnit: 1));
        }

        if (look.Id is >= FirstOfCast and < AfterCast || SpeakingHeroes.Contains(look.Id))
        {
            output.Add(Speakers, portraits.Draw($"{look.Id}", look, Speaker, pixelsPerUnit: 1.1f, cutOut: true));
        }
    }

    /// <summary>Adds the small portrait under both names by which screens ask for it.</summary>
    private static void AddSmall(Portraits portraits, string name, Look look, Output output)
    {
        output.Add(Icons, portraits.Draw($"{name}_s", look, Small));
        output.Add(Icons, portraits.Draw($"{name}_7", look, Small));
    }
}
