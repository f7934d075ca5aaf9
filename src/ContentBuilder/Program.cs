using ContentBuilder;
using ContentBuilder.Building;
using ContentBuilder.Preview;
using Hollin.TovRPG;

// ContentBuilder                                makes the packages
// ContentBuilder --preview FILE CELL…           also draws templates at any moment, side by side: see PreviewCommand
// ContentBuilder --sheet PACKAGE FILE [NAME]    also draws the package's sprites, or those with NAME in their names, into FILE.png
string root = Folders.FindRoot(AppContext.BaseDirectory);
var build = new ContentBuild(root, Steps.All()) { Code = typeof(Tov_Data).Assembly.GetTypes() };
IReadOnlyList<string> problems = build.Run();
foreach (string problem in problems)
{
    Console.Error.WriteLine(problem);
}

if (args is ["--sheet", var package, var file, .. var names])
{
    SpriteSheet.Write(root, Path.Combine(build.Folders.Packages, package), file, names.FirstOrDefault() ?? "");
}

if (args is ["--preview", var picture, .. var cells])
{
    PreviewCommand.Run(build.Folders.Packages, picture, cells);
}

return problems.Count == 0 ? 0 : 1;
