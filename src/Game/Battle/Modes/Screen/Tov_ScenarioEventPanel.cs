using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what a hero says in the middle of the fight.</summary>
public sealed class Tov_ScenarioEventPanel : Component
{
    /// <summary>
    /// The occasions on which a hero speaks: a skill, the arrival of a boss or of a wave's captain, and the fall of a boss. The table of lines numbers them so.
    /// </summary>
    public const int Skill = 0, Arrival = 1, Fall = 2;

    /// <summary>The size of the speaker's name. What the hero says has the size of the template.</summary>
    private const int NameSize = 23;

    public Picture hero;
    public Text bubbleText;

    /// <summary>The game seconds for which the panel shows.</summary>
    public float playTime = 2;

    /// <summary>The name's colour, six hexadecimal digits.</summary>
    public string colorString = "";

    /// <summary>
    /// Fills the panel with what a unit says on an occasion. <see cref="Tov_GameUI"/> has switched the panel on just before. If the unit has nothing to say,
    /// the panel disappears again.
    /// </summary>
    /// <param name="soldier">The unit that speaks.</param>
    /// <param name="type">The occasion: <see cref="Skill"/>, <see cref="Arrival"/> or <see cref="Fall"/>.</param>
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
        bubbleText.Value = $"<size={NameSize}><color=#{colorString}>{name}</color></size>\n{message}";
        StopRoutines();
        StartRoutine(PlayAnim());
    }

    /// <summary>Hides the panel when its time is over.</summary>
    public IEnumerator<Wait> PlayAnim()
    {
        yield return Wait.Seconds(playTime);
        Node.SetActive(false);
    }
}
