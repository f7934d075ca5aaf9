using System.Collections.Concurrent;
using System.Text.Json;
using Hollin.TovRPG;
using Stagecraft;
using Tests.Net;
using Xunit;

namespace Tests.Campaign;

/// <summary>The campaign's map in the main scene after a battle that was won, with a server that answers as the test wants.</summary>
internal sealed class CampaignRun : IDisposable
{
    /// <summary>A result by which the server refuses a request.</summary>
    public const int Refused = -4;

    /// <summary>The pages that every visit asks once.</summary>
    private static readonly string[] FirstAsked =
        ["event/mission/list", "user/stage/list", "user/event/shop", "user/cash_shop/list", "user/scenario/explore/info", "user/cash/event/list"];

    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    private readonly AnsweringServer server;
    private readonly ConcurrentDictionary<string, string> answers = new();

    /// <param name="cleared">The number of stages that the player has won.</param>
    /// <param name="played">The stage that was played last, counted from 1.</param>
    public CampaignRun(int cleared = 38, int played = 36)
    {
        var sample = new CampaignSample { Cleared = cleared, Played = played };
        server = new AnsweringServer((path, _) => (200, answers.GetValueOrDefault(path, """{"result": 1, "data": {}}""")), content: Playing.Content);
        Stage.Clock.Calendar = static () => new DateTime(2026, 5, 4, 12, 0, 0);
        Answer("user/stage/list", sample.Stages());
        Answer("user/auth", new { auth_result = true });
        new Tov_Language().SetLanguage("English");
        sample.FillPlayer();
        Campaign.scenarioInfos.openChapter = cleared / Tov_Data.StagesInChapter;
        Campaign.isBattleNew = Campaign.isVictoryNew = true;
        Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "MenuScene");
        UI = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "MenuUI")!.Get<Tov_MainUI>()!;
        UI.startType = Tov_MenuType.ScenarioMap;
        Stage.RunFrame();
        UI.sceneMain = new Tov_SceneMain { UI = UI };
        UI.Init();
        Map = (Tov_MapMenuUI)UI.curMenu!;
    }

    public Stage Stage => server.Stage;

    public Tov_MainUI UI { get; }

    public Tov_MapMenuUI Map { get; }

    public Tov_ScenarioManager Campaign => Tov_UserInfo.Instance.scenarioManager;

    /// <summary>The page of the map that is in view.</summary>
    public Tov_ChapterUI Page => Map.chapterUI[Map.curChapter];

    /// <summary>The popup of a stage, while it is open.</summary>
    public Tov_Popup_ScenarioSlot? Squad => Page.scenarioSlotPopup.Exists() ? Page.scenarioSlotPopup : null;

    /// <summary>The pages of all requests but those with which every visit begins. If one of these is asked again, it counts.</summary>
    public IEnumerable<string> Asked
    {
        get
        {
            List<string> pages = [.. server.Paths];
            Array.ForEach(FirstAsked, page => pages.Remove(page));
            return pages;
        }
    }

    /// <summary>The body of the last request to a page, without white space.</summary>
    public string LastBody(string path)
    {
        string body = server.Received.Last(request => request.Path == path).Body;
        return string.Concat(body.Where(static sign => !char.IsWhiteSpace(sign)));
    }

    /// <summary>Sets the answer of a page from now on.</summary>
    public void Answer(string path, object data, int result = 1) => answers[path] = JsonSerializer.Serialize(new { result, data }, Json);

    /// <summary>Plays on until something is so. If that takes more than 20 seconds, the test has failed.</summary>
    public void Until(Func<bool> condition) => Assert.True(Stage.RunUntil(condition, frames: 20 * 60));

    /// <summary>Waits until the map and the land in view are there.</summary>
    public void Open()
    {
        Until(() => Map.bLoadScenario && Page.land.Exists());
        Stage.RunSeconds(0.2f);
    }

    /// <summary>Goes to the lobby and back to the map.</summary>
    public void LeaveAndReturn()
    {
        UI.ChangeMenu(Tov_MenuType.Lobby);
        Until(() => UI.curMenuType == Tov_MenuType.Lobby);
        UI.ChangeMenu(Tov_MenuType.ScenarioMap);
        Until(() => Map.Node.IsActive);
    }

    public void Tap(string target) => Stage.Tap(target);

    public void Tap(Node node) => Stage.Tap(node);

    public void Dispose() => server.Dispose();
}
