using Bench;
using Bench.Campaign;
using Bench.Month;
using Bench.Sound;

// dotnet run -c Release --project bench [-- NAME…]: measures what the game promises, and ends with an error when a bound is broken.
switch (args)
{
    case [ProgramMeasurements.EmptyWindow]:
        // The measurement of the game's start runs this program once more, to subtract the time that any window takes.
        ProgramMeasurements.OpenEmptyWindow();
        return 0;
    case ["campaign", .. var words]:
        // A report about the stages' balance, which has no bounds.
        CampaignBench.Run(words);
        return 0;
}

bool holds = args switch
{
    ["duels", ..] => DuelBench.Run(),
    ["dungeons", .. var words] => DungeonBench.Run(words),
    ["month", .. var words] => MonthBench.Run(words),
    ["random", .. var words] => RandomBench.Run(words),
    ["sound", .. var words] => SoundBench.Run(words),
    ["towers", .. var words] => TowerBench.Run(words),
    _ => Measurements.Run(args),
};
return holds ? 0 : 1;
