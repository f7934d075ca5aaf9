using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The strength of a side: the health of all its units, their number, and the buffs of its leaders.</summary>
public sealed class Tov_UI_ForceGauge : Component
{
    public Picture forceGauge;
    public Text? txtHpNum;
    public Text txtUnitCount;
    public Picture[] buffIcon = [];

    // The health of all units together at the beginning and now, and their number now.

    [State]
    public float maxTotalHp;

    [State]
    public float curTotalHp;

    [State]
    public int unitCount;

    /// <summary>The number of icons that show.</summary>
    [State]
    public int buffCount;

    public void SetInitData(float maxHp, float curHP, int unit)
    {
        maxTotalHp = maxHp;
        curTotalHp = curHP;
        SetUnitCount(unit);
        Show();
    }

    public void ChangeCurHP(float curHp)
    {
        curTotalHp = curHp;
        Show();
    }

    /// <summary>Nothing calls it at present.</summary>
    public void ChangeMaxHP(float maxHp)
    {
        maxTotalHp = maxHp;
        Show();
    }

    public void SetUnitCount(int unit)
    {
        unitCount = unit;
        txtUnitCount.Value = unit.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Adds the icon of a leader skill, if there is room.</summary>
    public void SetBuffIcon(int id)
    {
        if (buffCount < buffIcon.Length)
        {
            buffIcon[buffCount].Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("skillicon", $"leaderskill_icon{id}");
            buffIcon[buffCount].Node.SetActive(true);
            buffCount++;
        }
    }

    /// <summary>Hides all icons.</summary>
    public void Reset()
    {
        foreach (Picture icon in buffIcon)
        {
            icon.Node.SetActive(false);
        }

        buffCount = 0;
    }

    protected override void OnCreated() => Reset();

    private void Show()
    {
        forceGauge.Fill = maxTotalHp > 0 ? curTotalHp / maxTotalHp : 0;
        txtHpNum?.Value = Format.Fraction((int)curTotalHp, (int)maxTotalHp);
    }
}
