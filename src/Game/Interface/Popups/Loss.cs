using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What the player would lose. <see cref="Popups.Lose"/> shows it before it is gone.</summary>
/// <param name="Text">A whole sentence. It names the amount, if there is one.</param>
/// <param name="Things">The pictures of what would be lost.</param>
public sealed record Loss(string Text, params LostThing[] Things);

/// <param name="Picture">The picture of an item, a portrait or whatever else is lost.</param>
/// <param name="Count">
/// The number as it is written. One that begins with a digit gets a minus. It is empty for what isn't counted, such as a friend.
/// </param>
public sealed record LostThing(Sprite? Picture, string Count = "")
{
    public static LostThing Of(Tov_Property item, int count) => new(ItemIcon.Sprite(item), Format.Number(count));
}

/// <summary>Asks before something is lost for good. Enter and the back key keep it.</summary>
public sealed class Tov_Popup_Loss : Tov_Popup
{
    /// <summary>The title, and the labels of the buttons that give the things up or keep them. <see cref="Popups.Lose"/> fills them.</summary>
    public Text title, verb, keep;

    public Text question;
    public CellList things;

    [State]
    public Loss loss;

    public override void SetPopup()
    {
        question.Value = loss.Text;
        things.Show(loss.Things, static (RewardCell cell, LostThing thing) =>
        {
            cell.icon.Sprite = thing.Picture;

            // A minus tells an amount from that of a gift. A piece's level ("+2") and goods that the player doesn't have yet ("×5") have a sign of their own.
            bool isAmount = char.IsAsciiDigit(thing.Count.FirstOrDefault());
            cell.count.Value = isAmount ? $"-{thing.Count}" : thing.Count;
        });
    }
}
