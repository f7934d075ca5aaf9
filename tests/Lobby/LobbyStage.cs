using Hollin.TovRPG;
using Stagecraft;
using Tests.Net;

namespace Tests.Lobby;

/// <summary>The main scene with the game's own content. A test can answer its requests. Otherwise each of them succeeds at once and brings nothing.</summary>
internal sealed class LobbyStage : IDisposable
{
    private readonly AnsweringServer? server;

    /// <param name="opens">Whether the lobby opens. Otherwise the test opens the first menu.</param>
    /// <param name="answer">Gets a request's page and body, and returns the whole answer as JSON.</param>
    public LobbyStage(bool opens = true, Func<string, string, string>? answer = null)
    {
        if (answer != null)
        {
            server = new AnsweringServer((page, body) => (200, answer(page, body)), content: Playing.Content);
        }

        Stage = server?.Stage ?? new Stage(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
        Stage.Clock.Calendar = static () => new DateTime(2026, 5, 4, 12, 0, 0);
        Stage.Device.Network = static () => Reach.Unmetered;
        new Tov_Language().SetLanguage("English");
        Player = Tov_UserInfo.Instance;
        Player.Init();
        Player.InitSquads();
        Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "MenuScene");
        UI = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "MenuUI")!.Get<Tov_MainUI>()!;
        Stage.RunFrame();
        if (opens)
        {
            UI.startType = Tov_MenuType.Lobby;
            UI.Init();
            Stage.RunFrame();
        }
    }

    public Stage Stage { get; }

    public Tov_UserInfo Player { get; }

    public Tov_MainUI UI { get; }

    /// <summary>The pages and the bodies of all requests. Only a lobby with answers records them.</summary>
    public IEnumerable<(string Path, string Body)> Asked => server?.Received ?? [];

    public Tov_MessageManager Messages => Tov_MessageManager.Instance;

    /// <summary>
    /// Runs a frame, in which new labels are translated, and gives the texts of the popups that are open then, the lowest first. The labels of the buttons
    /// belong to them.
    /// </summary>
    public string[] ReadPopups()
    {
        Stage.RunFrame();
        return [.. Messages.popupFrame.Reverse().Where(static frame => frame.Exists()).Select(static frame => NodeFinder.TextOf(frame.Node))];
    }

    /// <summary>The popup that lies over all others.</summary>
    public T TopPopup<T>()
        where T : Tov_Popup => (T)Messages.popupFrame.Peek().popupObject!.Get<Tov_Popup>()!;

    /// <summary>Puts a menu without content in the place of a real one. It remembers how it was opened.</summary>
    public TestMenu AddMenu(Tov_MenuType type)
    {
        Node node = Stage.Create(type.ToString());
        node.SetActive(false);
        var menu = node.Add(new TestMenu { menuType = type });
        UI.menus[type] = menu;
        return menu;
    }

    /// <summary>Lets popups and panels that have just opened come to rest, since they take no presses on their way.</summary>
    public void LetArrive() => Stage.RunSeconds(0.3f);

    public void Back()
    {
        Stage.Input.PressBack();
        Stage.RunFrame();
    }

    public void Tap(string target) => Stage.Tap(target);

    public void Dispose()
    {
        Stage.Dispose();
        server?.Dispose();
    }
}

/// <summary>A menu without content.</summary>
public sealed class TestMenu : Tov_MenuUI
{
    /// <summary>The pages at which the menu was opened.</summary>
    public List<int> Opened { get; } = [];

    public bool IsShown => Node.IsActive;

    /// <summary>Whether the player may not leave the menu.</summary>
    public bool IsBusy { get; set; }

    public override bool MayLeave => !IsBusy;

    /// <summary>Runs when the menu opens.</summary>
    public Action? WhenOpened { get; set; }

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        Opened.Add(deep);
        WhenOpened?.Invoke();
    }
}
