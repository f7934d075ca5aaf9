using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One guild of a match: its name, banner, health and shield. Every view of the contest shows two of them.</summary>
public sealed class ContestSide : Component
{
    /// <summary>In "320/500" the second number is written smaller: at this part of the first one's size, but never below the least size.</summary>
    private const float TotalSize = 0.7f, LeastTotalSize = 15;

    public Text guildName, healthNum, shieldNum;

    /// <summary>The colour of the level beside the name.</summary>
    public string levelColour = Ink.Name;

    public Picture flag, emblem, health, shield;

    /// <summary>The gauges behind those of health and shield, which show what was lost since the player last looked.</summary>
    public Picture healthEff, shieldEff;

    public Node winMark;

    /// <summary>Whether the gauges still show something that the guild has lost.</summary>
    public bool HasLoss => healthEff.Fill > health.Fill || shieldEff.Fill > shield.Fill;

    public void Show(Tov_BattleGuild guild)
    {
        guildName.Value = GuildLook.NameAndLevel(guild.guildName, guild.level, levelColour);
        ShowBanner(flag, emblem, guild.flag, guild.emblem);
        healthEff.Fill = health.Fill = guild.HealthLeft;
        shieldEff.Fill = shield.Fill = guild.ShieldLeft;
        ShowNumber(healthNum, guild.hp, guild.totalHp);
        ShowNumber(shieldNum, guild.shield, guild.totalShield);
        winMark.SetActive(guild.winner);
    }

    /// <summary>Lets the gauges behind those of health and shield fall towards the present values.</summary>
    /// <param name="step">The part of a full gauge by which they fall.</param>
    public void Drain(float step)
    {
        healthEff.Fill = Math.Max(health.Fill, healthEff.Fill - step);
        shieldEff.Fill = Math.Max(shield.Fill, shieldEff.Fill - step);
    }

    /// <summary>Shows a guild's banner. The contest has pictures of its own for it, other than those of <see cref="GuildLook"/>.</summary>
    internal static void ShowBanner(Picture flag, Picture emblem, int flagNumber, int emblemNumber)
    {
        flag.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"nara_005_{flagNumber:00}");
        emblem.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"nara_006_{emblemNumber:00}");
    }

    private static void ShowNumber(Text text, int left, int total)
    {
        int sizeOfTotal = (int)Math.Max(LeastTotalSize, TotalSize * text.FontSize);
        text.Value = $"{Format.Number(left)}<size={sizeOfTotal}>/{Format.Number(total)}</size>";
    }
}
