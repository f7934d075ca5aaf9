using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One guild of a match: its name, banner, health and shield. Every view of the contest shows two of them.</summary>
public sealed class ContestSide : Component
{
    private const string LevelColour = Ink.Name;

    public Text guildName, healthNum, shieldNum;
    public Picture flag, emblem, health, shield;

    /// <summary>They lie behind the gauges and show what was lost since the player last looked.</summary>
    public Picture healthEff, shieldEff;

    public Node winMark;

    public void Show(Tov_BattleGuild guild)
    {
        guildName.Value = GuildLook.NameAndLevel(guild.guildName, guild.level, LevelColour);
        ShowBanner(flag, emblem, guild.flag, guild.emblem);
        healthEff.Fill = health.Fill = guild.HealthLeft;
        shieldEff.Fill = shield.Fill = guild.ShieldLeft;
        healthNum.Value = Format.Fraction(guild.hp, guild.totalHp);
        shieldNum.Value = Format.Fraction(guild.shield, guild.totalShield);
        winMark.SetActive(guild.winner);
    }

    /// <summary>Lowers what was last seen towards what is left, and returns whether there was still something to lower.</summary>
    public bool Drain(float step)
    {
        bool drains = healthEff.Fill > health.Fill || shieldEff.Fill > shield.Fill;
        healthEff.Fill = Math.Max(health.Fill, healthEff.Fill - step);
        shieldEff.Fill = Math.Max(shield.Fill, shieldEff.Fill - step);
        return drains;
    }

    internal static void ShowBanner(Picture flag, Picture emblem, int flagNumber, int emblemNumber)
    {
        flag.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"nara_005_{flagNumber:00}");
        emblem.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"nara_006_{emblemNumber:00}");
    }
}
