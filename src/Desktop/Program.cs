using Hollin.TovRPG.Desktop;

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

return new DesktopProgram(options).Run();
