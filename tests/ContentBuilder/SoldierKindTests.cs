using ContentBuilder.Building;
using ContentBuilder.Puppets;
using ContentBuilder.Puppets.Kit;
using Xunit;

namespace Tests.Content;

public sealed class SoldierKindTests
{
    /// <summary>
    /// What a soldier does is decided by its row in the table: 11001 is a swordsman, 12001 a spearman, 13001 an archer, 21001 a healer, 22001 a drummer, and
    /// 23001 a flag bearer. It is a fault if an archer has no bow, or somebody else has one.
    /// </summary>
    [Theory]
    [InlineData(11001, "staff", "<Tov_Soldier ", false)]
    [InlineData(21001, "drum", "<Tov_Special_Healer ", false)]
    [InlineData(22001, "staff", "<Tov_Special_Drumer ", false)]
    [InlineData(23001, "sword", "<Tov_Special_Flag ", false)]
    [InlineData(13001, "bow", "<Tov_Ranger ", false)]
    [InlineData(13001, "sword", "<Tov_Ranger ", true)]
    [InlineData(12001, "bow", "<Tov_Soldier ", true)]
    public void Soldiers_fight_as_their_row_says_whatever_they_hold(int id, string stance, string component, bool isFault)
    {
        string root = Folders.FindRoot();
        string art = Path.Combine(root, "content/art/puppets");
        var kit = new PuppetKit(art);
        var templates = new UnitTemplates(Path.Combine(art, "kinds"), kit, new UnitNumbers(root));
        Look look = kit.Looks.Single(look => look.Id == id) with { Stance = stance };

        Assert.Contains(component, templates.Unit(look), StringComparison.Ordinal);
        Assert.Equal(isFault, templates.Fault(look) != null);
    }
}
