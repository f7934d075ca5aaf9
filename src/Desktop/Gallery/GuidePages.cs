namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>What the guides say, and the popup at the end of the first steps.</summary>
internal sealed class GuidePages : PageFamily
{
    /// <summary>The guides to single modes and menus. The first is about the heroes, and the last about the towers.</summary>
    private static readonly TutorialType[] ModeGuides =
        [.. Enum.GetValues<TutorialType>().Where(static guide => guide is >= TutorialType.seven and <= TutorialType.tower_3)];

    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("guide-welcome") { Days = 0, Open = StartMainGuide, Seconds = 3 },
        new GamePage("guide-circle")
        {
            Days = 0,
            Open = static () =>
            {
                // Once the guide has spoken, it draws a circle around what is to be pressed.
                StartMainGuide();
                Tov_TutorialManager.Instance.StoryUI!.CloseDialog();
            },
        },
        new GamePage("popup-TutorialEnd") { Days = 7, Open = static () => Tov_TutorialManager.Instance.TutorialEndPopup() },

        // A new account hasn't cleared a stage, by which the popup knows that the first battle was lost.
        new GamePage("popup-TutorialEnd-lost") { Days = 0, Open = static () => Tov_TutorialManager.Instance.TutorialEndPopup() },
        .. ModeGuides.Select(PageOf),
    ];

    private static GamePage PageOf(TutorialType guide) =>
        new($"guide-{guide}") { Days = 0, Open = () => Tov_TutorialManager.Instance.StartContentsGuide(guide), Seconds = 3 };

    private static void StartMainGuide()
    {
        Tov_TutorialManager.Instance.SetTutorialType(TutorialType.Guide_1);
        Tov_TutorialManager.Instance.StartTutorialGuide(TutorialType.Guide_1, restart: true);
    }
}
