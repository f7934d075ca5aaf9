using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One place of a squad on screen. It only shows; the screen around it decides who goes in.</summary>
public class Tov_SlotUI : Component
{
    /// <summary>The size with which a bounce begins, and the one at which it counts as over.</summary>
    private const float BounceScale = 1.12f, RestScale = 1.005f;

    /// <summary>The hero's icon. If the template has none, it is made.</summary>
    public Tov_HeroIcon_F? heroIcon;

    /// <summary>The sign that the chosen hero can go in here.</summary>
    public Node? select;

    [State]
    public bool isEmpty = true;

    /// <summary>The parent for the icon, if the icon has to be made. All templates leave it out, and then the slot itself is the parent.</summary>
    public Node? iconPos;

    /// <summary>
    /// Puts a hero into the slot and highlights it. For null, or a hero with an id below 0, the slot becomes empty. It must have been active before, since its
    /// first activation hides the icon.
    /// </summary>
    public virtual void SetSlot(Tov_InvenHeroData? hero, bool sound)
    {
        if (hero is not { heroId: >= 0 })
        {
            Empty();
            return;
        }

        heroIcon?.Node.SetActive(true);
        heroIcon?.SetIcon(hero);
        heroIcon?.SelectIcon(true);
        isEmpty = false;
        invenId = hero.invenKey;
        select?.SetActive(false);
        if (sound)
        {
            PlaySound();
        }
    }

    public virtual void UnsetSlot()
    {
        Empty();
        PlaySound();
    }

    public void SelectSlot(bool on) => heroIcon?.SelectIcon(on);

    /// <summary>Lets the slot bounce for a moment.</summary>
    public void UpDownScaler()
    {
        StartRoutine(Bounce());

        IEnumerator<Wait> Bounce()
        {
            const float PartInFrame = 0.25f;
            for (float size = BounceScale; size > RestScale; size = float.Lerp(size, 1, PartInFrame))
            {
                Node.LocalScale = new Vector2(size);
                yield return Wait.Frame;
            }

            Node.LocalScale = Vector2.One;
        }
    }

    protected override void OnCreated()
    {
        if (!heroIcon.Exists())
        {
            heroIcon = Tov_AssetLoader.Instance.InstantiateFromFile("heroicon", "HeroIcon", iconPos ?? Node)?.Get<Tov_HeroIcon_F>();
        }

        heroIcon?.Node.SetActive(false);
    }

    /// <summary>Gives the slot its usual size. If its page closes while it bounces, the bounce doesn't come to its end.</summary>
    protected override void OnDisabled() => Node.LocalScale = Vector2.One;

    private static void PlaySound() => Tov_SoundManager.Play(SoundId.Slot);

    private void Empty()
    {
        heroIcon?.Node.SetActive(false);
        isEmpty = true;
        invenId = -1;
    }

    // The rest is reserved: no screen reads or calls it.

    /// <summary>The slot's number.</summary>
    public int slotNumber;

    /// <summary>The inventory key of the hero, or -1 once the slot has been emptied.</summary>
    [State]
    public int invenId;

    /// <summary>Whether the slot is locked.</summary>
    [State]
    public bool isLock;

    /// <summary>Locks the slot.</summary>
    public void SlotLock() => isLock = true;

    /// <summary>Unlocks and empties the slot.</summary>
    public void SlotUnlock()
    {
        isLock = false;
        Empty();
    }

    /// <summary>Tells the player if saving a squad has failed.</summary>
    public void EndSetSlot(bool success)
    {
        if (!success)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.ServerFailed));
        }
    }
}
