using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Locks and unlocks heroes and equipment, which keeps them from being used up.</summary>
public static class Locking
{
    /// <summary>
    /// Flips the lock at once and tells the server. If that fails, the lock goes back to what the server knows. Until the server has answered, another press
    /// does nothing, since it would undo the first.
    /// </summary>
    /// <param name="screen">The screen that asks.</param>
    /// <param name="entry">The hero or the piece.</param>
    /// <param name="request">Makes the request for a lock of 1 or 0.</param>
    /// <param name="changed">Shows the entry's lock. It runs now, and again if the lock goes back.</param>
    public static void FlipLock<TBody, TAnswer>(
        this Component screen, Tov_InvenData entry, Func<int, Tov_NetRequest<TBody, TAnswer>> request, Action changed)
        where TBody : class, new()
        where TAnswer : class, new()
    {
        // The last change asked for what the lock shows now. While a request with the same body is open, that change has no answer yet.
        Tov_NetRequest<TBody, TAnswer> lastChange = request(entry.isLock ? 1 : 0);
        string lastBody = Wire.Write(lastChange.data);
        if (Tov_Network.Instance.openRequests.Exists(open => open.Page == lastChange.page && open.Body == lastBody))
        {
            return;
        }

        bool locks = !entry.isLock;
        entry.isLock = locks;
        Tov_SoundManager.Play(SoundId.Lock);
        Popups.Toast(Tov_Language.STR(locks ? MessageKey.Locked : MessageKey.Unlocked));
        changed();

        // The request belongs to the player and not to the screen, because the lock must also go back when the screen has closed.
        Tov_UserInfo.Instance.Ask(request(locks ? 1 : 0), busy: false, failed: _ =>
        {
            entry.isLock = !locks;
            if (screen.Exists())
            {
                changed();
            }
        });
    }

    public static void FlipLock(this Component screen, Tov_InvenHeroData hero, Action changed) =>
        screen.FlipLock(hero, isLock => new Tov_NetHeroLock { data = new() { user_general_idx = hero.invenKey, is_lock = isLock } }, changed);

    /// <summary>The picture of a lock's button.</summary>
    public static Sprite? Sprite(bool isLocked) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", isLocked ? "UI_Button_15" : "UI_Button_14");
}
