/*
 * Claims what is ready on two event tracks, then in the hero book and the equipment book. A track
 * is judged by the player's mission data before its popup is opened, but a book's red mark is read
 * only once its menu is open. Each claim settles before the next touch.
 */
using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Takes the rewards of the events' tracks and of the two collections.</summary>
internal sealed class Collecting(Visit visit) : Habit(visit)
{
    public override void Follow()
    {
        ClaimTrack("newbie", Player.newbieMission.eventEnable, Player.newbieMission.eventMissions);
        ClaimTrack("track", Player.eventMission.eventEnable, Player.eventMission.eventMissions);
        if (Ways.FromLobby<Tov_HeroMenuUI>("heroes").collectionRedMark.ActiveSelf)
        {
            ClaimBook(Ways.Open<Tov_HeroCollectionUI>("heroBook"));
        }

        if (Ways.FromLobby<Tov_EquipmentUI>("equipment").redMark.ActiveSelf)
        {
            ClaimBook(Ways.Open<Tov_EquipCollectionUI>("equipBook"));
        }
    }

    private void ClaimTrack(string button, bool isRunning, List<Tov_EventMission> steps)
    {
        if (isRunning && steps.Exists(static step => step.CanBeClaimed))
        {
            EventTrackPopup track = Ways.FromLobby<EventTrackPopup>(button);
            // The cells are searched anew after each claim, so the loop ends only when none shows
            // its mark.
            while (track.missionItem.Cells<Tov_Event_MissionItem>().FirstOrDefault(static step => step.itemEnable.ActiveSelf) is { } ready)
            {
                Hands.Tap(ready.btnReward.Node);
                Hands.Settle();
            }

            Ways.ToLobby();
        }
    }

    private void ClaimBook(CollectionBookUI book)
    {
        // The book shows how many rewards wait on all its pages together.
        bool HasRewards() => book.rewardCount.Value.Any(static letter => letter is >= '1' and <= '9');
        // The count's text is read again before each page, so later pages are skipped once nothing
        // waits: "10" goes on because of its 1, "0" stops.
        for (int tab = 0; tab < book.tapImage.Tabs.Count && HasRewards(); tab++)
        {
            Ways.Select(book.tapImage, tab);
            // With fewer cells than entries, the search below could miss a waiting reward.
            Hands.Await("the collection's page", () => book.colllectionItems.Cells<BookCell>().Count() == book.colllectionItems.Count);
            foreach (BookCell cell in book.colllectionItems.Cells<BookCell>().Where(static cell => cell.bookInfo.State == BookState.Waiting))
            {
                Hands.Tap(cell.Node);
                Hands.Tap("claim");
                Hands.Settle();
            }
        }
    }
}
