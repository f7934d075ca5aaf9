using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The opening's pictures, its battle and what follows.</summary>
internal sealed class OpeningPages : PageFamily
{
    /// <summary>The number of the line that is said to the first picture.</summary>
    private const int FirstLine = 20;

    /// <summary>The seconds of the opening's clip at which its pictures are nearly complete.</summary>
    private static readonly float[] Moments = [7.5f, 12.5f, 16.5f, 21.5f, 25.5f, 29.5f, 34.5f, 39.5f, 43.5f];

    public override IEnumerable<GalleryPage> Pages =>
    [
        .. Moments.Select(static (moment, i) => Page($"{i + 1}", intro =>
        {
            Animator film = intro.introAnimation1.Get<Animator>()!;
            film.Play("opening", moment / film.ClipLength("opening"));
            film.Get<Tov_IntroAnimationEvent>()!.NextStep(FirstLine + i);
        })),
        Page("battle", static intro => intro.EndIntroAnimation(Tov_IntroSceneController.Opening)),
        Page("result", static intro =>
        {
            intro.EndIntroAnimation(Tov_IntroSceneController.Opening);

            // This ends the battle, whose last enemies run away.
            intro.introScene.SceneEnd();
            intro.introScene.stagehand.Rout();
            Tov_SceneController.Instance.SetResultUI();
        }),
        Page("closing", static intro => intro.IntroSceneEnd()),
    ];

    /// <param name="name">Follows "opening-".</param>
    /// <param name="goTo">Jumps to the page's moment.</param>
    private static SamplePage Page(string name, Action<Tov_IntroSceneController> goTo) => new($"opening-{name}", _ =>
    {
        Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "IntroScene");
        Tov_IntroSceneController.Instance.Init();
        goTo(Tov_IntroSceneController.Instance);
    })
    {
        Seconds = 4,
    };
}
