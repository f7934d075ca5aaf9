namespace Hollin.TovRPG;

/// <summary>Which skills a hero has.</summary>
public sealed class SkillInfo : StaticTable<SkillInfo.Param>
{
    public sealed class Param
    {
        [RowOf<CharacterData>]
        public int characterId;

        /// <summary>The hero's two leader skills. If the first entry is 0, the hero has none.</summary>
        [RowOf<SkillData>]
        public int[] leaderSkillId = [];

        // Nothing reads these two, nor the levels of the passive skills below: the hero's grade is the level of all skills.
        public int[] LeaderSkill1Level = [];
        public int[] LeaderSkill2Level = [];

        [RowOf<SkillData>(Sheet = SkillData.Passive)]
        public int passiveSkillId;

        [RowOf<SkillData>(Sheet = SkillData.Passive)]
        public int passive2SkillId;

        public int[] passiveSkillLevel = [];
        public int[] passive2SkillLevel = [];

        [RowOf<ActiveSkillInfo>]
        public int activeSkill;
    }
}

/// <summary>Leader skills and passive skills, each on a sheet of their own.</summary>
public sealed class SkillData : StaticTable<SkillData.Param>
{
    /// <summary>The sheets.</summary>
    public const int Leader = 0, Passive = 1;

    public sealed class Param
    {
        public int id;

        [TextKey]
        public string skillName = "";

        [TextKey]
        public string explain = "";

        /// <summary>How much the skill does, by the hero's grade. Battles take it from the skill's template, into which the content build writes it.</summary>
        public float[] value = [];
    }
}

/// <summary>The skill that a hero casts in battle.</summary>
public sealed class ActiveSkillInfo : StaticTable<ActiveSkillInfo.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string skillName = "";

        [TextKey]
        public string explain = "";

        /// <summary>The seconds until the skill is ready again, by the hero's grade. Battles take them from the template, like <see cref="value"/>.</summary>
        public float[] coolTime = [];

        /// <summary>Whether it stuns, shocks, freezes or silences enemies, who can't cast for that time.</summary>
        public bool hinders;

        /// <summary>How much the skill does, by the hero's grade. Battles take it from the skill's template, into which the content build writes it.</summary>
        public float[] value = [];

        /// <summary>Nothing reads it.</summary>
        public string valueName = "";
    }
}

/// <summary>What heroes say: a sheet for each occasion.</summary>
public sealed class HeroMessage : StaticTable<HeroMessage.Param>
{
    public sealed class Param
    {
        [RowOf<CharacterData>]
        public int heroId;

        /// <summary>Nothing reads it.</summary>
        public string message_text = "";

        /// <summary>The lines, of which chance picks one.</summary>
        [TextKey]
        public string[] message = [];
    }
}
