using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what a hero says in the middle of the fight.</summary>
public sealed class Tov_ScenarioEventPanel : Component
{
    public Picture hero;
    public Text bubbleText;

    /// <summary>The game seconds for which the panel shows.</summary>
    public float playTime = 2;

    /// <summary>The name's colour, six hexadecimal digits.</summary>
    public string colorString = "";

    /// <param name="soldier">The unit that speaks.</param>
    /// <param name="type">The occasion: 0 a skill, 1 the arrival of a boss, 2 its fall.</param>
    public void SetPanel(Tov_Soldier soldier, int type)
    {
        int id = soldier.unit.id;
        string message = Tov_Data.Instance.GetRandomHeroMessage(id, type) is { Length: > 0 } key ? Tov_Language.STR_Data(key) : "";
        if (message.Length == 0)
        {
            Node.SetActive(false);
            return;
        }

        hero.Sprite = HeroPortrait.Face(id);
        string name = HeroPortrait.Name(id);
        bubbleText.Value = $"<size=23><color=#{colorString}>{name}</color></size>\n{message}";
        StopRoutines();
        StartRoutine(PlayAnim());
    }

    public IEnumerator<Wait> PlayAnim()
    {
        yield return Wait.Seconds(playTime);
        Node.SetActive(false);
    }
}
