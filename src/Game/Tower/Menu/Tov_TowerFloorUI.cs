using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// One floor of the tower. Its enemies look out of the windows, which are dark while the floor is locked and empty once it is cleared.
/// </summary>
public sealed class Tov_TowerFloorUI : Component
{
    private static readonly Colour Lit = Colour.Parse("#FFD873"), Unlit = Colour.Parse("#6F6888");

    public Text floorNumber;

    /// <summary>The marks of the floor that is played next, of a cleared one and of a locked one.</summary>
    public Node selectObject, clearIcon, lockIcon;

    /// <summary>The floor's bonus, which shows until the floor is cleared.</summary>
    public Node bonusObject;

    public Picture bonusIcon;
    public Text bonusCount;
    public Picture[] windows = [], faces = [];

    /// <summary>The ground below the first floor, and the roof above the last one.</summary>
    public Node ground, spire;

    public Animator anim;

    [State]
    public int floor;

    [State]
    public Action<int>? actionInfo;

    /// <param name="floor">The floor, counted from 1.</param>
    /// <param name="justCleared">Whether to show the floor as it was before the last victory, so that the change can be played.</param>
    public void SetFloor(int floor, bool justCleared)
    {
        Tov_TopManager towers = Tov_UserInfo.Instance.topManager;
        if (towers.FloorData(floor)?.floorData is not { } row)
        {
            Node.SetActive(false);
            return;
        }

        this.floor = floor;
        floorNumber.Value = Format.Number(floor);
        ground.SetActive(floor == 1);
        spire.SetActive(floor == towers.TowerInfo().MaxTowerFloor);
        foreach ((int i, Picture face) in faces.Index())
        {
            // The portraits that end in "_w" are cut out to fit a window.
            int enemy = row.enemy.ElementAtOrDefault(i);
            face.Sprite = enemy > 0 ? Tov_AssetLoader.Instance.GetSpriteFromFile("heroicon", $"{enemy}_w") : null;
        }

        int next = justCleared ? towers.playFloor - 1 : towers.playFloor;
        clearIcon.SetActive(floor < next);
        SetFloorSelect(floor == next);
        SetFloorLock(floor > next);
        bonusObject.SetActive(floor >= next && row.bonus > 0);
        if (row.bonus > 0)
        {
            bonusIcon.Sprite = ItemIcon.Sprite((Tov_Property)row.bonus);
            bonusCount.Value = Format.Gain(row.bonuscount);
        }
    }

    public void OnSelectInfo() => actionInfo?.Invoke(floor);

    /// <summary>Shows how the floor is cleared.</summary>
    public void SetAnimClear()
    {
        SetFloorSelect(on: false);
        clearIcon.SetActive(true);
        bonusObject.SetActive(false);
        ShowWindows();
        anim.SetTrigger("Clear");
        Flourish.Confetti(floorNumber.Node);
    }

    /// <summary>Shows how the floor is unlocked after the one below it.</summary>
    public void SetAnimOpen()
    {
        SetFloorLock(on: false);
        SetFloorSelect(on: true);
        anim.SetTrigger("Open");
    }

    public void SetFloorSelect(bool on) => selectObject.SetActive(on);

    public void SetFloorLock(bool on)
    {
        lockIcon.SetActive(on);
        ShowWindows();
    }

    private void ShowWindows()
    {
        foreach ((Picture window, Picture face) in windows.Zip(faces))
        {
            window.Colour = lockIcon.ActiveSelf ? Unlit : Lit;
            face.Colour = lockIcon.ActiveSelf ? Unlit : Colour.White;
            face.Node.SetActive(face.Sprite != null && !clearIcon.ActiveSelf);
        }
    }
}
