/*
 * Supplies the component, the value types and the assets that the tests save, load and copy.
 * Sample inherits its note-taking from Probe, and its Say method is the target of authored
 * listeners. Entry carries its live value through Key by way of the save hooks.
 */
using System.Numerics;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.Tests;

/// <summary>A component with one member of every form, and with the kinds of member that are never copied or saved.</summary>
public sealed class Sample : Probe
{
    /// <summary>
    /// The default is not zero, so a saved 0 can be told from a field that was never set. The same
    /// holds for Label and null.
    /// </summary>
    public int Count = 5;
    public ulong Large;
    public string? Label = "default";
    public DayOfWeek Day;
    public Vector3 Offset;
    public Color32 Tint;
    public Cell Cell;
    public LayerMask Layers;
    public Curve? Curve;
    public Gradient? Gradient;
    public Span Span;
    public List<Entry?> Entries = [];
    public float[][] Rows = [];
    public Sample? Other;
    public Transform? Place;
    public Sprite? Picture;
    public Table? Table;
    public readonly Signal Pressed = new();

    [NotAuthored]
    public int Unmarked;
    public object? Anything;
    public Action? Callback;

    [Authored]
    private int _marked;
    private int _hidden;

    public (int Marked, int Hidden) Private
    {
        get => (_marked, _hidden);
        set => (_marked, _hidden) = value;
    }

    public void Say(string text, bool loud) => Note($"{Owner.Name}:{text}:{loud}");

    /// <summary>
    /// Private, so a file that names it as a listener must be refused.
    /// </summary>
    private void Whisper() => Note("whispered");
}

[Authored]
public record struct Span(int From, int To);

[Authored]
public class Entry : ISavedObject
{
    /// <summary>
    /// Only Key reaches the file: BeforeSave fills it from Live, and AfterLoad restores Live.
    /// </summary>
    public string Key = "";
    public SceneObject? Target;

    public string Live { get; set; } = "";

    public void BeforeSave() => Key = Live;

    public void AfterLoad() => Live = Key;
}

/// <summary>
/// Stands in lists of Entry, so its own type has to be saved along with it.
/// </summary>
public sealed class WeightedEntry : Entry
{
    public float Weight;
}

public class Table : DataAsset
{
    public List<int> Numbers = [];
    public Table? Next;
    public SceneObject? Template;
}
