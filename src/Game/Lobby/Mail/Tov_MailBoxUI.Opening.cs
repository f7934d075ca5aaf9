using Stagecraft;

namespace Hollin.TovRPG;

// Opening the boxes in a letter, and showing what comes out of them.
public sealed partial class Tov_MailBoxUI
{
    /// <summary>Shows what comes out of a box. It is made when the first box is opened.</summary>
    private Tov_GotchaEffect? presentation;

    /// <summary>Opens the boxes in a letter, if there is room for what comes out of them.</summary>
    public void RequestReceiveGotcha(int index)
    {
        Tov_PostMail mail = Letters[index];
        BoxContent.Param box = Boxes.ContentOf(mail.FirstGift)!;
        int inside = mail.itemData[0].count * box.count;
        if (DrawnGoods.CheckRoom(heroes: box.kind == BoxContent.Kind.Hero ? inside : 0, pieces: box.kind == BoxContent.Kind.Equipment ? inside : 0))
        {
            this.Ask(
                new Tov_NetMailReceiveGotcha { data = new() { idx = mail.typeKey, mail_type = (int)mail.type } },
                apply: static answer =>
                {
                    DrawnGoods.TakeHeroes(answer.UserGeneral);
                    DrawnGoods.TakeEquipment(answer.UserEquip);
                    Array.ForEach(answer.UserItem, static row => Player.Add((Tov_Property)row.item_key, row.item_count));
                },
                show: answer => ResultReceiveGotcha(mail, answer),
                known: LetterIsGone);
        }
    }

    /// <summary>Presents what came out of the boxes, depending on its kind.</summary>
    private void ResultReceiveGotcha(Tov_PostMail mail, Tov_NetMailReceiveGotcha.ResultInfo answer)
    {
        // The presentation lies below all popups.
        CloseNotice();
        MarkTaken(mail);
        if (answer.UserGeneral.Length > 0)
        {
            ResultEffect(answer.UserGeneral);
        }
        else if (answer.UserEquip.Length > 0)
        {
            ResultEffectTreasure(answer.UserEquip);
        }
        else
        {
            ResultItem(mail.FirstGift, answer.UserItem);
        }
    }

    private void ResultEffect(UserGeneralData[] rows) => InstantiateEffect().ShowHeroes(DrawnGoods.Heroes(rows));

    private void ResultEffectTreasure(UserEquipData[] rows) => InstantiateEffect().ShowEquipment(DrawnGoods.Equipment(rows));

    private Tov_GotchaEffect InstantiateEffect() => presentation ??= Tov_GotchaEffect.Make(Node);

    private static void ResultItem(Tov_Property box, UserItemData[] rows) =>
        Popups.Open<Tov_Popup_RandomBoxResult>(Tov_PopupType.Popup_RandomBoxGachaResult, popup =>
        {
            popup.boxType = box;
            popup.found = rows;
        });
}
