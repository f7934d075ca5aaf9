using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Goes from the title into the lobby. The first time, the player agrees to the terms, watches the opening, fights the first battle, chooses a name
/// and follows the main guide.
/// </summary>
internal sealed class Arriving(Visit visit) : Habit(visit)
{
    public override void Follow()
    {
        if (Visit.IsFirst)
        {
            Hands.Tap("agree");
            Hands.Tap("guest");
            WatchOpening();
            Hands.Tap("inputName");
            Hands.Stage.Input.Type("Wren");
            Hands.Tap("ok");
            FollowGuide();
        }
        else
        {
            // The line that asks to press.
            Hands.TapUntil("msg", () => Hands.Scene == Tov_GameManager.Scene.Main);
            Hands.Await("the lobby", static () => Tov_MainUI.InstanceOrNone?.curMenu != null);
        }
    }

    /// <summary>Reads the opening's story and plays its battle, until the player is asked for a name.</summary>
    private void WatchOpening()
    {
        const float Glance = 0.1f, AfterTouch = 1;
        while (Hands.Find("inputName") == null)
        {
            bool hasTouched = Hands.ReadOn() || Hands.TouchFirst(Hands.Find("takeBow"));
            Hands.Pass(hasTouched ? AfterTouch : Glance);
        }
    }

    private void FollowGuide()
    {
        Hands.Repeat("the guide to reach the first stage", () => Hands.CanTouch(Hands.Find("start")), () => Hands.ReadOn());
        Fight("start");
        Hands.Confirm<Tov_Popup_TutorialEnd>();
    }
}
