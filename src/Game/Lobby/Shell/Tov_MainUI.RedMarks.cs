using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// Red marks: something new waits behind a button.
public sealed partial class Tov_MainUI
{
    private const int AirshipPoint = 24, AirshipSkills = 4, TopAirshipLevel = 100;

    public Node redMark_maile, redMark_shop, redMark_mission, redMark_friend, redMark_Hero, redMark_chat, redMark_Equip, redMark_ship;

    private bool isAskingMail;

    public void SetRedMark_Mission(bool on) => redMark_mission.SetActive(on);

    public void SetRedMark_Friend(bool on) => redMark_friend.SetActive(on);

    public void CheckNewHero() => ShowMark(redMark_Hero, Player.heroInven.GetItems().Count(static hero => hero.isNew));

    public void CheckNewEquip() => ShowMark(redMark_Equip, Player.equipInven.GetItems().Count(static equip => equip.isNew));

    /// <summary>Lights up when a mail holds a reward that was not taken. Without an answer the mark stays as it is.</summary>
    public void CheckNewMaile()
    {
        if (isAskingMail)
        {
            return;
        }

        isAskingMail = true;
        var request = new Tov_NetMailboxList();
        request.ResultEvent(success =>
        {
            isAskingMail = false;
            if (success && !IsDestroyed)
            {
                ShowMark(redMark_maile, request.resultInfo.UserMailBox.Count(static mail => mail.mail_reward < 1));
            }
        });
        request.Request(Player.userKey);
    }

    /// <summary>Lights up when there are points enough for a next level on the airship.</summary>
    public void CheckFlyShipSkillPoint()
    {
        int points = Player.itemInven.GetItem(AirshipPoint)?.count ?? 0;
        ShowMark(redMark_ship, Enumerable.Range(0, AirshipSkills).Count(skill =>
            Player.skillPoint[skill] < TopAirshipLevel
            && Tov_Data.Instance.GetFlyShipSkillData(skill, Player.skillPoint[skill] + 1) is { } next
            && points >= next.point));
    }

    private static void ShowMark(Node mark, int count)
    {
        mark.SetActive(count > 0);
        if (mark.GetBelow<Text>() is { } number)
        {
            number.Value = count.ToString(CultureInfo.InvariantCulture);
        }
    }

    private void HideRedMarks()
    {
        foreach (Node mark in (Node[])[redMark_maile, redMark_shop, redMark_mission, redMark_friend, redMark_Hero, redMark_chat, redMark_Equip, redMark_ship])
        {
            mark.SetActive(false);
        }
    }
}
