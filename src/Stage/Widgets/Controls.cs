namespace Stagecraft;

/// <summary>A widget that the player can use.</summary>
public abstract class Control : Component
{
    /// <summary>A control that is not interactable shows its disabled look and takes no presses.</summary>
    [Field]
    public bool Interactable { get; set; } = true;
}

public sealed class Button : Control
{
    [Field]
    public Signal Click { get; set; } = new();

    /// <summary>Presses the button by code.</summary>
    public void Press() => Click.Raise();
}

/// <summary>Tells of pressing and letting go by itself, for whatever is more than a click.</summary>
public sealed class PressArea : Control
{
    [Field]
    public Signal Pressed { get; set; } = new();

    [Field]
    public Signal Released { get; set; } = new();

    public bool IsHeld { get; internal set; }
}

public sealed class Toggle : Control
{
    private bool isChecked;

    /// <summary>Setting it by code runs no listener.</summary>
    [Field]
    public bool IsChecked
    {
        get => isChecked;
        set => isChecked = value;
    }

    /// <summary>The player changed it.</summary>
    [Field]
    public Signal Changed { get; set; } = new();

    /// <summary>Shown while checked.</summary>
    [Field]
    public Node? Mark { get; set; }
}

public class Slider : Control
{
    /// <summary>From 0 to 1. Setting it by code runs no listener.</summary>
    [Field]
    public float Value { get; set; }

    /// <summary>The player changed it.</summary>
    [Field]
    public Signal Changed { get; set; } = new();

    [Field]
    public Node? Handle { get; set; }

    [Field]
    public Picture? FillPicture { get; set; }
}

public sealed class Scrollbar : Slider
{
    /// <summary>Length of the handle as a part of the track.</summary>
    [Field]
    public float HandlePart { get; set; } = 0.2f;
}

public sealed class DropDown : Control
{
    [Field]
    public List<string> Options { get; set; } = [];

    /// <summary>Position of the chosen option. Setting it by code runs no listener.</summary>
    [Field]
    public int Value { get; set; }

    [Field]
    public Signal Changed { get; set; } = new();

    [Field]
    public Text? Label { get; set; }

    public bool IsOpen { get; internal set; }
}

public sealed class InputField : Control
{
    /// <summary>What was typed, shown as typed.</summary>
    [Field]
    public string Value { get; set; } = "";

    [Field]
    public Text? Label { get; set; }

    /// <summary>Shown while nothing is typed.</summary>
    [Field]
    public Node? Placeholder { get; set; }

    /// <summary>In UTF-16 units; 0 for no limit.</summary>
    [Field]
    public int MaxLength { get; set; }

    /// <summary>The player ended the editing, by Enter or by going elsewhere.</summary>
    [Field]
    public Signal EndEdit { get; set; } = new();

    /// <summary>Syllables that are being composed and don't belong to the value yet.</summary>
    public string Composing { get; internal set; } = "";

    public bool IsEditing { get; internal set; }
}
