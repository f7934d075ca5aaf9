using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Tells the player what has gone wrong around the game, such as a damaged save: one <see cref="Mishap"/> after the other, over everything else. It needs no
/// downloaded content and outlives the scenes.
/// </summary>
public sealed class MishapWindow : Component
{
    /// <summary>The size of the paper without a detail.</summary>
    private static readonly Vector2 PlainSize = new(560, 240);

    public Node box;
    public Text message;
    public Text detail;

    /// <summary>Holds the detail. Without one it is hidden, and the paper around it is smaller.</summary>
    public Node detailBox;

    public Button ok;

    private Mishap? shown;
    private Vector2 fullSize;

    private Place Paper => detailBox.Parent!.Place!;

    public static void Put(Stage stage)
    {
        if (stage.Packages.Open("title")?.Get<Node>("mishap") is { } template)
        {
            stage.Copy(template).SurvivesScenes = true;
        }
    }

    protected override void OnCreated()
    {
        fullSize = Paper.Size;
        ok.Click.Add(Close);
    }

    protected override void OnUpdate()
    {
        if (shown != null)
        {
            // A fight mustn't be lost behind the message, even if it has only begun since then.
            Tov_SceneController.InstanceOrNone?.Interrupt();
            return;
        }

        // A mishap at the start waits until the texts are there.
        if (Tov_Language.Instance == null || !Mishap.Waiting(Stage).TryDequeue(out shown))
        {
            return;
        }

        message.Value = shown.Text;
        detail.Value = Text.Escape(shown.Detail);
        bool hasDetail = shown.Detail.Length > 0;
        detailBox.SetActive(hasDetail);
        Paper.Size = hasDetail ? fullSize : PlainSize;

        // It comes in the middle of anything, even a battle, and shows only once. So a press that was meant for what it covers mustn't close it.
        Stage.Input.TakeBySurprise();
        box.SetActive(true);
    }

    /// <summary>
    /// Closes the message, and drops those right behind it that are the same, so that a mishap which happened again meanwhile isn't told twice. A message that
    /// only says the same stays, since something else may have to follow it: a battle reports its end again when the player has read that it wasn't saved.
    /// </summary>
    private void Close()
    {
        Mishap? closed = shown;
        shown = null;
        box.SetActive(false);
        while (Mishap.Waiting(Stage).TryPeek(out Mishap? next) && next == closed)
        {
            Mishap.Waiting(Stage).TryDequeue(out _);
        }

        closed?.OnRead?.Invoke();
    }
}
