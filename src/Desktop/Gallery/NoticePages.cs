namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>What the lobby announces: news, a letter, a new level, a new mode.</summary>
internal sealed class NoticePages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("popup-OpenContents") { Open = static () => Popups.Open<Tov_Popup_OpenContents>(static popup => (popup.contentsType, popup.look) = (15, static () => { })) },
        new GamePage("popup-UserLevelUp") { Open = static () => Popups.Open<Tov_Popup_UserLevelup>() },
        new GamePage("popup-UserLevelUpReward") { Open = static () => Popups.Open<Tov_Popup_UserLevelUpReward>() },
        new GamePage("popup-UpdateNews") { Open = static () => Popups.Open<Tov_Popup_UpdateNews>() },
        new GamePage("popup-Notice") { Open = static () => Popups.Open<Tov_Popup_Notice>(static popup => popup.postMail = LongLetter()) },
    ];

    private static Tov_PostMail LongLetter() => new()
    {
        mailTitle = Tov_Language.STR("letter_season"),
        message = string.Join("\n", new[] { 17, 16, 11, 12 }.Select(static tip => Tov_Language.STR_Data($"tip_{tip}"))),
        sendTime = new DateTime(2026, 5, 3),
        itemData = [.. new[] { (1, 12000), (2, 45), (101, 120), (16, 1), (110, 3) }.Select(static item => new Tov_InvenItemData { invenKey = item.Item1, count = item.Item2 })],
    };
}
