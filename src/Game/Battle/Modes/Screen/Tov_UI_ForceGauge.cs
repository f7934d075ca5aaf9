using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The strength of a side: the health of all its units, their number, and the buffs of its leaders.</summary>
public sealed class Tov_UI_ForceGauge : Component
{
    public Picture forceGauge;
    public Text txtHpNum, txtUnitCount;
    public Picture[] buffIcon = [];

    /// <summary>The key of the text that explains an icon. It says whose leader it is.</summary>
    public string explanation = "value_leader_skill";

    /// <summary>The health of all units together at the beginning.</summary>
    [State]
    public float maxTotalHp;

    /// <summary>The health that they have left.</summary>
    [State]
    public float curTotalHp;

    /// <summary>The number of units. Reserved: nothing reads it.</summary>
    [State]
    public int unitCount;

    /// <summary>The number of icons that show.</summary>
    [State]
    public int buffCount;

    /// <summary>The ids of the leader skills whose icons show.</summary>
    private readonly List<int> buffIds = [];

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

    /// <summary>Reserved: nothing calls it.</summary>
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
            buffIds.Add(id);
            buffCount++;
        }
    }

    /// <summary>Says what the leader skill behind an icon does. Icons count from 0.</summary>
    public void ExplainBuff(int icon)
    {
        if (Tov_Data.Instance.GetSkillParam(buffIds[icon], SkillData.Leader) is { } skill)
        {
            Popups.Toast(Tov_Language.STR(explanation, Tov_Language.STR_Data(skill.explain)));
        }
    }

    /// <summary>Hides all icons.</summary>
    public void Reset()
    {
        foreach (Picture icon in buffIcon)
        {
            icon.Node.SetActive(false);
        }

        buffIds.Clear();
        buffCount = 0;
    }

    protected override void OnCreated() => Reset();

    private void Show()
    {
        forceGauge.Fill = maxTotalHp > 0 ? curTotalHp / maxTotalHp : 0;
        txtHpNum.Value = Format.Fraction((int)curTotalHp, (int)maxTotalHp);
    }
}
