using System.Runtime;
using Hollin.TovRPG.Desktop;
using Hollin.TovRPG.DevScenes;

Terminal.Connect();
if (args is ["--scene"])
{
    Console.WriteLine($"These are the developer scenes:\n{DevScene.List}");
    return 0;
}

if (args is ["--help"])
{
    Console.WriteLine(Options.Help);
    return 0;
}

Options options;
try
{
    options = Options.Read(args);
}
catch (ArgumentException fault)
{
    Console.Error.WriteLine($"{fault.Message}\n\n{Options.Help}");
    return 2;
}

// Pictures are large, and clearing their memory up must not hold a frame.
GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
return new DesktopProgram(options).Run();
