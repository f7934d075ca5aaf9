namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>What the guides say, and the popup at the end of the first steps.</summary>
internal sealed class GuidePages : PageFamily
{
    /// <summary>The number of guides that speak when a mode is first entered.</summary>
    private const int Modes = TutorialType.tower_3 - TutorialType.seven + 1;

    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("guide-welcome") { Days = 0, Open = StartMainGuide, Seconds = 3 },
        new GamePage("guide-circle")
        {
            Days = 0,
            Open = static () =>
            {
                StartMainGuide();
                Tov_TutorialManager.Instance.StoryUI!.CloseDialog();
            },
        },
        new GamePage("popup-TutorialEnd") { Days = 7, Open = static () => Tov_TutorialManager.Instance.TutorialEndPopup() },

        // A new account hasn't cleared a stage, by which the popup knows that the first battle was lost.
        new GamePage("popup-TutorialEnd-lost") { Days = 0, Open = static () => Tov_TutorialManager.Instance.TutorialEndPopup() },
        .. Enumerable.Range((int)TutorialType.seven, Modes).Select(static guide => PageOf((TutorialType)guide)),
    ];

    private static GamePage PageOf(TutorialType guide) =>
        new($"guide-{guide}") { Days = 0, Open = () => Tov_TutorialManager.Instance.StartContentsGuide(guide), Seconds = 3 };

    private static void StartMainGuide()
    {
        Tov_TutorialManager.Instance.SetTutorialType(TutorialType.Guide_1);
        Tov_TutorialManager.Instance.StartTutorialGuide(TutorialType.Guide_1, restart: true);
    }
}
