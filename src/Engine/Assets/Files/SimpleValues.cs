/*
 * Converts simple values to JSON and back. Read chooses by the wanted type, Write by the value it
 * is given, and the two must agree on form and order of parts, because nothing in the file says
 * which type a value has. Vectors, colours and the like are arrays of fixed length; PartsOf takes
 * them apart for Write, while Numbers and Wholes check and collect them for Read. Input of the
 * wrong form raises InvalidDataException through JsonFile.IsNot.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>The forms that numbers, texts, vectors, colours and curves have in files.</summary>
internal static class SimpleValues
{
    /// <summary>
    /// The order matters: float, bool and double are primitive too and must be caught before
    /// ReadWhole, which refuses fractions. Whatever matches no line is read as a gradient, so a new
    /// simple type needs its own line above the last. The var patterns always match and only keep
    /// the parts for use on the right.
    /// </summary>
    public static object Read(JsonElement json, Type type) => type switch
    {
        _ when type == typeof(float) => (float)Number(json),
        _ when type == typeof(string) => json.Text(),
        _ when type == typeof(bool) => json.Flag(),
        _ when type == typeof(double) => Number(json),
        { IsEnum: true } => ReadEnum(json, type),
        { IsPrimitive: true } => ReadWhole(json, type),
        _ when type == typeof(Vector2) => Numbers(json, 2).AsVector2(),
        _ when type == typeof(Vector3) => Numbers(json, 3).AsVector3(),
        _ when type == typeof(Vector4) => Numbers(json, 4),
        _ when type == typeof(Quaternion) => Numbers(json, 4).AsQuaternion(),
        _ when type == typeof(Color) => (Color)Numbers(json, 4),
        _ when type == typeof(Color32) => (Color32)(Color)Numbers(json, 4),
        _ when type == typeof(Rect) && Numbers(json, 4) is var v => new Rect(v.X, v.Y, v.Z, v.W),
        _ when type == typeof(Int2) && Wholes(json, 2) is var w => new Int2(w[0], w[1]),
        _ when type == typeof(Cell) && Wholes(json, 3) is var w => new Cell(w[0], w[1], w[2]),
        _ when type == typeof(LayerMask) => json.Items().Aggregate(LayerMask.Nothing, (mask, layer) => mask.With(ReadLayer(layer))),
        _ when type == typeof(Curve) => ReadCurve(json),
        _ => ReadGradient(json),
    };

    /// <summary>
    /// String, bool and enum values are IConvertible as well, so their cases must stand before the
    /// one for numbers.
    /// </summary>
    public static void Write(Utf8JsonWriter json, object value)
    {
        switch (value)
        {
            case string text:
                json.WriteStringValue(text);
                break;
            case bool flag:
                json.WriteBooleanValue(flag);
                break;
            // A combination of flags without a name of its own is not defined and falls to the
            // next case: 1 and 2 together are written as 3.
            case Enum choice when Enum.IsDefined(choice.GetType(), choice):
                json.WriteStringValue(choice.ToString());
                break;
            case Enum choice:
                json.WriteRawValue(choice.ToString("D"));
                break;
            // Gives "Infinity", "-Infinity" or "NaN", which Number reads back.
            case float or double when !double.IsFinite(Convert.ToDouble(value)):
                json.WriteStringValue(Convert.ToString(value, CultureInfo.InvariantCulture));
                break;
            case IConvertible number:
                // The invariant culture keeps the decimal point a point. A char goes out as its
                // code, 'A' as 65, since the bare letter would be no valid JSON.
                json.WriteRawValue((number is char unit ? (int)unit : number).ToString(CultureInfo.InvariantCulture));
                break;
            case Gradient gradient:
                WriteGradient(json, gradient);
                break;
            default:
                json.WriteStartArray();
                // Calls Write again for each part, so a curve becomes a list of lists with four
                // numbers each.
                Array.ForEach(PartsOf(value), part => Write(json, part));
                json.WriteEndArray();
                break;
        }
    }

    /// <summary>A layer by its name; one that has none stands as its number.</summary>
    public static int ReadLayer(JsonElement json)
    {
        // Name and number pass the same range check, so the result can be used as a layer from 0
        // up to one below Most.
        int layer = json.ValueKind == JsonValueKind.String ? SceneLayers.NumberOf(json.GetString()) : json.Whole();
        return layer is >= 0 and < SceneLayers.Most ? layer : throw json.IsNot("a layer");
    }

    /// <summary>
    /// Answers a string or an int; Write handles either, and ReadLayer takes both back.
    /// </summary>
    public static object LayerForm(int layer) => SceneLayers.NameOf(layer) is { Length: > 0 } name ? name : layer;

    /// <summary>
    /// The order of the parts is the file format: Read hands them to the constructors by position.
    /// An object array is already a list of parts and passes through as it is.
    /// </summary>
    private static object[] PartsOf(object value) => value switch
    {
        Vector2 v => [v.X, v.Y],
        Vector3 v => [v.X, v.Y, v.Z],
        Vector4 v => [v.X, v.Y, v.Z, v.W],
        Quaternion q => [q.X, q.Y, q.Z, q.W],
        Color c => [c.R, c.G, c.B, c.A],
        Color32 c => PartsOf((Color)c),
        Rect r => [r.X, r.Y, r.Width, r.Height],
        Int2 pair => [pair.X, pair.Y],
        Cell cell => [cell.X, cell.Y, cell.Z],
        LayerMask mask => [.. Enumerable.Range(0, SceneLayers.Most).Where(mask.Contains).Select(LayerForm)],
        Curve curve => [.. curve.Keys.Select(key => new Vector4(key.Time, key.Value, key.InSlope, key.OutSlope))],
        _ => (object[])value,
    };

    private static void WriteGradient(Utf8JsonWriter json, Gradient gradient)
    {
        json.WriteStartObject();
        json.WritePropertyName("colors");
        // The time comes first, then red, green and blue; the alphas have keys and times of their
        // own. Casting each key to object makes this an object array, the only array that PartsOf
        // takes.
        Write(json, gradient.Colors.Select(key => (object)new Vector4(key.Time, key.Color.R, key.Color.G, key.Color.B)).ToArray());
        json.WritePropertyName("alphas");
        Write(json, gradient.Alphas.Select(key => (object)new Vector2(key.Time, key.Alpha)).ToArray());
        json.WriteEndObject();
    }

    /// <summary>
    /// Takes time, value, slope in and slope out, as PartsOf lays them out.
    /// </summary>
    private static Curve ReadCurve(JsonElement json) =>
        new(json.Items().Select(key => Numbers(key, 4)).Select(v => new CurveKey(v.X, v.Y, v.Z, v.W)));

    private static Gradient ReadGradient(JsonElement json) => new(
        json.Member("colors").Items().Select(key => Numbers(key, 4)).Select(v => new Gradient.ColorKey(v.X, new Color(v.Y, v.Z, v.W))),
        json.Member("alphas").Items().Select(key => Numbers(key, 2)).Select(v => new Gradient.AlphaKey(v.X, v.Y)));

    /// <summary>
    /// Names must match in case, and a list such as "A, B" is combined. A number need not be a
    /// defined value, but must fit the underlying type, so 300 is refused for an enum based on
    /// byte.
    /// </summary>
    private static object ReadEnum(JsonElement json, Type type) => json.ValueKind == JsonValueKind.String
        ? Enum.TryParse(type, json.GetString(), out object? choice) ? choice : throw json.IsNot($"a {type.Name}")
        : Enum.ToObject(type, ReadWhole(json, Enum.GetUnderlyingType(type)));

    /// <summary>
    /// Goes through decimal, which holds every long and ulong exactly. Unlike JsonFile.Whole it
    /// takes 1.0, as that is whole in value.
    /// </summary>
    private static object ReadWhole(JsonElement json, Type type)
    {
        if (json.ValueKind != JsonValueKind.Number || !json.TryGetDecimal(out decimal value) || !decimal.IsInteger(value))
            throw json.IsNot("a whole number");

        try
        {
            // Convert cannot turn a decimal into a char, hence the cast. Both ways raise
            // OverflowException when out of range, as 300 does for a byte.
            return type == typeof(char) ? (char)value : Convert.ChangeType(value, type);
        }
        catch (OverflowException)
        {
            throw json.IsNot($"a number that fits a {type.Name}");
        }
    }

    /// <summary>JSON has no number for infinity, so that stands as a text.</summary>
    private static double Number(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.Number when json.TryGetDouble(out double value) => value,
        JsonValueKind.String when double.TryParse(json.GetString(), CultureInfo.InvariantCulture, out double value)
            && !double.IsFinite(value) => value,
        _ => throw json.IsNot("a number"),
    };

    /// <summary>
    /// The count may be four at most, as the vector has no more places. With fewer, the rest stay
    /// zero and the caller takes only the leading ones.
    /// </summary>
    private static Vector4 Numbers(JsonElement json, int count)
    {
        Vector4 numbers = default;
        int place = 0;
        foreach (JsonElement item in Exactly(json, count))
            numbers[place++] = (float)Number(item);

        return numbers;
    }

    private static int[] Wholes(JsonElement json, int count) => [.. Exactly(json, count).Select(JsonFile.Whole)];

    /// <summary>
    /// Too many entries are refused like too few: [1, 2] for a Vector3 gives "expected 3 numbers,
    /// found [1, 2]".
    /// </summary>
    private static JsonElement.ArrayEnumerator Exactly(JsonElement json, int count) =>
        json.ValueKind == JsonValueKind.Array && json.GetArrayLength() == count
            ? json.EnumerateArray()
            : throw json.IsNot($"{count} numbers");
}
