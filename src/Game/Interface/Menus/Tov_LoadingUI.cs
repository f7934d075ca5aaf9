using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A picture, a gauge and a piece of advice that changes. The game manager has the only one, unless a menu asks for its own with
/// <see cref="Tov_MenuUI.bLoading"/>, which none does.
/// </summary>
public sealed class Tov_LoadingUI : Component
{
    /// <summary>The seconds for which each tip shows.</summary>
    private const float TipTime = 5;

    /// <summary>The gauge of the progress. The game manager fills it while a scene loads.</summary>
    public Picture gauge;
    public Text tipText;
    public Picture backImage;

    /// <summary>The pictures of which one shows.</summary>
    public List<Sprite> bgSprite = [];

    /// <summary>Whether the wait that <see cref="SetTip"/> began is over. Reserved: nothing reads it.</summary>
    [State]
    public bool endLoading;

    [State]
    public TipMessage? tipData;

    /// <summary>Begins a wait: shows one of the pictures, and a new tip every few seconds until the end.</summary>
    public void SetTip()
    {
        endLoading = false;
        gauge.Fill = 0;
        if (bgSprite.Count > 0)
        {
            backImage.Sprite = bgSprite[Stage.Random.Next(bgSprite.Count)];
        }

        StopRoutines();
        StartRoutine(ShowTips());
    }

    /// <summary>Lets the wait go on after a <see cref="Leave"/>, with the same picture and tip.</summary>
    public void Stay()
    {
        endLoading = false;
        StopRoutines();
        Node.SetActive(true);
        After(TipTime, () => StartRoutine(ShowTips()));
    }

    /// <summary>Destroys the loading screen. This is only for a menu's own one, since the game manager needs its one again.</summary>
    public void EndLoading()
    {
        endLoading = true;
        Node.Destroy();
    }

    /// <summary>Hides the loading screen as soon as everything behind it can be drawn.</summary>
    public void Leave()
    {
        endLoading = true;
        StopRoutines();
        if (Node.IsActive && new PictureWait(Stage) is { IsOver: false } wait)
        {
            StartRoutine(LeaveAfter(wait));
        }
        else
        {
            Node.SetActive(false);
        }
    }

    protected override void OnCreated() => gauge.Fill = 0;

    private IEnumerator<Wait> LeaveAfter(PictureWait wait)
    {
        yield return Wait.Until(() => wait.IsOver);
        Node.SetActive(false);
    }

    /// <summary>Shows one tip after the other until the end of the wait.</summary>
    private IEnumerator<Wait> ShowTips()
    {
        tipData ??= Tov_AssetLoader.Instance.GetScriptableFromFile<TipMessage>("data", nameof(TipMessage));
        while (tipData?.Rows() is { Count: > 0 } tips)
        {
            tipText.Value = Tov_Language.STR_Data(tips[Stage.Random.Next(tips.Count)].message);
            yield return Wait.Seconds(TipTime);
        }
    }
}
