using System.Runtime;
using Bench;
using Bench.Campaign;
using Bench.Month;

// dotnet run -c Release --project bench [-- NAME…]: measures what the game promises and ends with an error when a bound is broken.
if (args is [ProgramMeasurements.EmptyWindow])
{
    ProgramMeasurements.OpenEmptyWindow();
    return 0;
}

if (args is ["campaign", ..])
{
    CampaignBench.Run(args[1..]);
    return 0;
}

if (args is ["duels", ..])
{
    return DuelBench.Run() ? 0 : 1;
}

if (args is ["dungeons", ..])
{
    return DungeonBench.Run(args[1..]) ? 0 : 1;
}

if (args is ["random", ..])
{
    return RandomBench.Run(args[1..]) ? 0 : 1;
}

if (args is ["month", ..])
{
    return MonthBench.Run(args[1..]) ? 0 : 1;
}

if (args is ["towers", ..])
{
    return TowerBench.Run(args[1..]) ? 0 : 1;
}

// As in the game.
GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
return Measurements.Run(args) ? 0 : 1;
