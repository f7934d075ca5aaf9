using Bench;

// dotnet run -c Release --project bench [-- NAME…]: measures what the game promises and ends with an error when a bound is broken.
return Measurements.Run(args) ? 0 : 1;
