namespace Tests.Battle.Skills;

/// <summary>Each leader skill improves one number of those heroes of its side that it is for. Those from 1201 on only have a name.</summary>
internal static partial class ExpectedEffects
{
    /// <summary>A hero who gets the buff, and one who doesn't. The first pair is for buffs that all heroes get. A nation is an element.</summary>
    private static readonly (string Taker, string Other)[] Pairs =
    [
        ("", ""),
        ("nation=CHU", "nation=WEI"),
        ("nation=WEI", "nation=WU"),
        ("nation=WU", "nation=OTHER"),
        ("nation=OTHER", "nation=CHU"),
        ("gender=MALE", "gender=FEMALE"),
        ("gender=FEMALE", "gender=BOTH"),
    ];

    /// <summary>
    /// What a leader skill with the value 0.1 changes: the number, its value before and after, and the skills' ids in the order of <see cref="Pairs"/>.
    /// </summary>
    private static readonly (string Number, string From, string To, int[] Ids)[] Buffs =
    [
        ("attack", "100", "110", [1001, 1009, 1010, 1011, 1012, 1013, 1014]),
        ("defence", "0.2", "0.22", [1002, 1015, 1016, 1017, 1018, 1019, 1020]),
        ("health", "1000", "1100", [1003, 1021, 1022, 1023, 1024, 1025, 1026]),
        ("maxCool", "20", "18", [1004, 1027, 1028, 1029, 1030, 1031, 1032]),
        ("addSkillDamage", "0", "0.1", [1005, 1033, 1034, 1035, 1036, 1037, 1038]),
        ("evasion", "0.2", "0.22", [1006, 1039, 1040, 1041, 1042, 1043, 1044]),
        ("criticalChance", "0.2", "0.22", [1007, 1045, 1046, 1047, 1048, 1049, 1050]),
        ("agility", "1000", "900", [1008, 1051, 1052, 1053, 1054, 1055, 1056]),
    ];

    public static readonly Expected[] Leaders =
    [
        .. Buffs.SelectMany(static buff => buff.Ids.Zip(Pairs, (id, pair) => Improve(id, pair, buff.Number, buff.From, buff.To))),
        new("The same skill twice counts twice", Skill: "1001 0.1 1001 0.1", SetUp: "friend.x=-1", Play: "caster leads", Expect: "friend.attack=120"),
        new("An enemy leads the enemy",
            Skill: "by=foe 1001 0.1",
            SetUp: "foe2.x=3",
            Play: "caster leads",
            Expect: "foe2.attack=110, hero.attack=100"),

        // A hero has room for two leader skills, so each case tries two.
        .. SkillContent.LeadersWithoutEffect.Chunk(2).Select(static pair => new Expected(
            $"{pair[0]} and {pair[1]} only have a name",
            Skill: $"{pair[0]} 0.1 {pair[1]} 0.1",
            SetUp: "friend.x=-1",
            Play: "caster leads",
            Expect: "friend.attack=100, friend.health=1000")),
    ];

    /// <summary>The case of a buff. The hero "friend" gets it, "friend2" does only if all heroes do, and the soldier never does.</summary>
    private static Expected Improve(int id, (string Taker, string Other) pair, string number, string from, string to)
    {
        bool isForAll = pair.Taker.Length == 0;
        string units = isForAll ? "friend.x=-1, friend2.x=-1" : $"friend.{pair.Taker}, friend2.{pair.Other}";
        return new Expected(
            $"{id} improves {number} of {(isForAll ? "all heroes" : pair.Taker)}",
            Skill: $"{id} 0.1",
            SetUp: $"{units}, friend.{number}={from}, friend2.{number}={from}, soldier.attack=100",
            Play: "caster leads",
            Expect: $"friend.{number}={to}, friend2.{number}={(isForAll ? to : from)}, soldier.attack=100");
    }
}
