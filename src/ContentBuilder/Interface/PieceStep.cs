using ContentBuilder.Building;
using ContentBuilder.Drawing;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>All pieces and icons of the kit under their own names, in the package "interface".</summary>
public sealed class PieceStep : IStep
{
    private const string Package = "interface";

    public string Name => "interface";

    public IEnumerable<string> Inputs => InterfaceKit.Inputs;

    public void Make(string root, Output output)
    {
        var kit = new InterfaceKit(root);
        Parallel.ForEach(kit.Pieces.Names, piece =>
        {
            foreach (SpriteSource sprite in kit.Pieces.Make(piece, piece))
            {
                output.Add(Package, sprite);
            }
        });
        Parallel.ForEach(kit.IconNames, icon =>
            output.Add(Package, new SpriteSource(icon, kit.Icons.Make(icon, InterfaceKit.Pixels(kit.Icons.UsualSize(icon))), new(0.5f))));

        // For plain areas of any colour.
        output.Add(Package, new SpriteSource("white", Pictures.Paint(6, 6, static canvas => canvas.Clear(SKColors.White)), new(0.5f)) { Tiled = true });
    }
}
