using Bench;
using Bench.Campaign;
using Bench.Month;
using Bench.Promises;
using Bench.Sound;
using Bench.Town;

// dotnet run -c Release --project bench [-- NAME…]: measures what the game promises, and ends with an error when a bound is broken.
switch (args)
{
    case [ProgramMeasurements.EmptyWindow]:
        // The measurement of the game's start runs this program once more, to subtract the time that any window takes.
        ProgramMeasurements.OpenEmptyWindow();
        return 0;
    case ["arena", .. var words]:
        return ExitCode(ArenaBench.Run(words));
    case ["campaign", .. var words]:
        // A report about the stages' balance, which has no bounds.
        CampaignBench.Run(words);
        return 0;
    case ["duels", "--tune", .. var words]:
        DuelTuning.Run(words);
        return 0;
    case ["duels", ..]:
        return ExitCode(DuelBench.Run());
    case ["dungeons", .. var words]:
        return ExitCode(DungeonBench.Run(words));
    case ["leaders", .. var words]:
        // This only reports, too.
        LeaderBench.Run(words);
        return 0;
    case ["month", .. var words]:
        return ExitCode(MonthBench.Run(words));
    case ["promises", .. var words]:
        return ExitCode(PromiseBench.Run(words));
    case ["random", .. var words]:
        return ExitCode(RandomBench.Run(words));
    case ["sound", .. var words]:
        return ExitCode(SoundBench.Run(words));
    case ["towers", .. var words]:
        return ExitCode(TowerBench.Run(words));
    case ["town", .. var words]:
        return ExitCode(TownBench.Run(words));
    default:
        return ExitCode(Measurements.Run(args));
}

static int ExitCode(bool allBoundsHold) => allBoundsHold ? 0 : 1;
