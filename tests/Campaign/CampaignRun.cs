using System.Collections.Concurrent;
using System.Text.Json;
using Hollin.TovRPG;
using Stagecraft;
using Tests.Net;
using Xunit;

namespace Tests.Campaign;

/// <summary>The campaign's map in the main scene, against a server that says what the test wants.</summary>
internal sealed class CampaignRun : IDisposable
{
    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    private readonly AnsweringServer server;
    private readonly ConcurrentDictionary<string, string> answers = new();

    public CampaignRun(int cleared = 38, int played = 36)
    {
        var sample = new CampaignSample { Cleared = cleared, Played = played };
        server = new AnsweringServer((path, _) => (200, answers.GetValueOrDefault(path, """{"result": 1, "data": {}}""")), content: Playing.Content);
        Stage.Clock.Calendar = static () => new DateTime(2026, 5, 4, 12, 0, 0);
        Answer("user/stage/list", sample.Stages());
        Answer("user/auth", new { auth_result = true });
        new Tov_Language().SetLanguage("English", 0);
        sample.FillPlayer();
        Campaign.scenarioInfos.openChapter = cleared / 8;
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

    public Tov_ChapterUI Page => Map.chapterUI[Map.curChapter];

    public Tov_Popup_ScenarioSlot? Squad => Page.scenarioSlotPopup.Exists() ? Page.scenarioSlotPopup : null;

    /// <summary>What the map has asked for the player, without what every visit asks.</summary>
    public IEnumerable<string> Asked => server.Paths.Where(static path => path is "user/slot/setup" or "user/auth" or "user/stage/start" or "user/stage/reward");

    /// <summary>Without gaps.</summary>
    public string LastBody(string path) => string.Concat(server.Received.Last(request => request.Path == path).Body.Where(static sign => !char.IsWhiteSpace(sign)));

    public void Answer(string path, object data, int result = 1) => answers[path] = JsonSerializer.Serialize(new { result, data }, Json);

    public void Until(Func<bool> condition) => Assert.True(Stage.RunUntil(condition, 60 * 20));

    public void Open()
    {
        Until(() => Map.bLoadScenario && Page.land.Exists());
        Stage.RunSeconds(0.2f);
    }

    public void Tap(string target) => Stage.Tap(target);

    public void Tap(Node node) => Stage.Tap(node);

    public void Dispose() => server.Dispose();
}
