using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A battle of the campaign without lobby and server: a squad of one's choice on any stage.</summary>
public sealed record BattleTrial
{
    private const int Tickets = 30;

    /// <summary>A player who has cleared this many stages has all switches on the battle's screen, such as the one for speed.</summary>
    private const int StagesForSwitches = 8;

    /// <summary>The key of the first hero in the player's inventory. The others follow.</summary>
    private const int FirstKey = 1000;

    /// <summary>The stage, from 1 to <see cref="Tov_Data.Stages"/>.</summary>
    public int Stage { get; init; } = 1;

    /// <summary>The ids of the squad's heroes, with the leader first.</summary>
    public int[] Squad { get; init; } = [2017, 1001, 3001, 2005, 1004];

    /// <summary>The level of all heroes, counted from 1.</summary>
    public int Level { get; init; } = 1;

    /// <summary>The grade of all heroes, counted from 0.</summary>
    public int Grade { get; init; }

    /// <summary>Whether the heroes cast by themselves.</summary>
    public bool Auto { get; init; } = true;

    /// <summary>The number of soldiers who join each side when the first enemies come.</summary>
    public int Crowd { get; init; }

    /// <summary>The seed of all chance, for the <see cref="StageSetup"/> of whoever runs the trial. The same seed gives the same battle.</summary>
    public int Seed { get; init; } = 1;

    /// <summary>Runs before each fight, to give the player what else the squad needs.</summary>
    public Action<Tov_UserInfo>? Prepare { get; init; }

    /// <summary>Changes to the battle's scene. It runs after the player has got the squad.</summary>
    public Action ChangeScene { get; init; } = static () => Tov_GameManager.Instance.SetGameScene();

    /// <summary>Whether each unit shows what it does. The key Tab switches it.</summary>
    public bool States { get; init; }

    /// <summary>Whether the stage's story is told.</summary>
    public bool Story { get; init; }

    /// <summary>Reads words such as "stage=8" and "squad=2017,1001". A word that makes no sense throws an ArgumentException with a sentence for the player.</summary>
    public static BattleTrial Read(string[] words)
    {
        var trial = new BattleTrial();
        foreach (string word in words)
        {
            string[] parts = word.Split('=', 2);
            string value = parts.ElementAtOrDefault(1) ?? "";
            trial = parts[0] switch
            {
                "stage" => trial with { Stage = Number(value, least: 1, most: Tov_Data.Stages) },
                "squad" when value.Split(',').Length > SquadRules.Size => throw new ArgumentException($"'{word}' has more than {SquadRules.Size} heroes."),
                "squad" => trial with { Squad = [.. value.Split(',').Select(id => Number(id, least: 1))] },
                "level" => trial with { Level = Number(value, least: 1) },
                "grade" => trial with { Grade = Number(value, least: 0, most: HeroGrowth.TopGrade) },
                "crowd" => trial with { Crowd = Number(value, least: 0) },
                "seed" => trial with { Seed = Number(value, least: int.MinValue) },
                "auto" => trial with { Auto = IsYes() },
                "story" => trial with { Story = IsYes() },
                "states" => trial with { States = IsYes() },
                _ => throw new ArgumentException($"A battle has no '{parts[0]}'."),
            };

            int Number(string text, int least, int most = int.MaxValue)
            {
                bool isNumber = int.TryParse(text, CultureInfo.InvariantCulture, out int number);
                if (!isNumber || number < least || number > most)
                {
                    throw new ArgumentException($"'{word}' has no number that a battle understands.");
                }

                return number;
            }

            bool IsYes() => value switch
            {
                "yes" => true,
                "no" => false,
                _ => throw new ArgumentException($"'{word}' must end with yes or no."),
            };
        }

        return trial;
    }

    /// <summary>Begins the battle where no game is running yet. A player who leaves it begins it again.</summary>
    public void Begin()
    {
        Tov_GameManager game = Tov_GameManager.Instance;
        game.Stage.Preferences.Set(PreferenceKey.AutoSkill, Auto ? 1 : 0);
        if (Tov_AssetLoader.Instance.InstantiateFromFile("dev", "unit-states")?.Get<UnitStates>() is { } states)
        {
            states.isOn = States;
        }

        // The scenes are known when the manager has started.
        game.After(Clock.FrameTime, () =>
        {
            // This lets the battle begin by itself, as it does in the game.
            game.scenManager = true;

            // A battle ends with a change to the main scene. Home takes that scene's place and begins the battle again.
            kSceneManager.Instance.sceneList[(int)Tov_GameManager.Scene.Main] = new Home(this);
            Fight();
        });
    }

    private void Fight()
    {
        FillPlayer();
        if (Crowd > 0)
        {
            Tov_GameManager.Instance.StartRoutine(SoldierCrowd.Join(Crowd));
        }

        ChangeScene();
    }

    private void FillPlayer()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        player.Init();
        player.InitSquads();
        player.maxTicket = player.ticket = Tickets;

        // The player has finished the guide and heard the stories up to here.
        int storiesHeard = Story ? Stage - 1 : Stage;
        player.tutorialLevel = (int)TutorialType.End | (storiesHeard << Tov_TutorialManager.StoryShift);
        player.scenarioManager.CurSelectStage = Stage - 1;
        player.scenarioManager.CurSelectChapter = (Stage - 1) / player.scenarioManager.StageCountInChapter;
        player.scenarioManager.scenarioInfos.openStage = Math.Max(Stage, StagesForSwitches);
        foreach ((int slot, int id) in Squad.Index())
        {
            AddHero(id, FirstKey + slot);
            player.SetScenarioHero(group: 0, slot, FirstKey + slot);
        }

        Prepare?.Invoke(player);
    }

    private void AddHero(int id, int key)
    {
        if (Tov_Data.Instance.GetHeroParam(id) is not { } row)
        {
            Log.Error($"Hero {id} stands in no table");
            return;
        }

        Tov_UserInfo.Instance.heroInven.AddItem(
            new Tov_InvenHeroData
            {
                invenKey = key,
                heroId = id,
                heroName = row.name,
                worth = row.Rarity,
                element = row.Element,
                grade = Grade,
                level = Level - 1,
                exp = new HeroGrowth(row.Rarity, Grade, Overpower: 0, Exp: 0).ExpAt(Level - 1),
                count = 1,
            },
            countup: false);
    }

    /// <summary>Stands in for the lobby.</summary>
    private sealed class Home(BattleTrial trial) : kScene
    {
        public override IEnumerator<Wait> LoadScene()
        {
            yield return Wait.Frame;
            trial.Fight();
        }
    }
}
