using Bench;

// dotnet run -c Release --project bench [-- NAME…]: measures what the game promises and ends with an error when a bound is broken.
if (args is [ProgramMeasurements.EmptyWindow])
{
    ProgramMeasurements.OpenEmptyWindow();
    return 0;
}

return Measurements.Run(args) ? 0 : 1;
