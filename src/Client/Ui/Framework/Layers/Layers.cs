/// <summary>Names of layers.</summary>
[ForScripts]
public static class Layers
{
    /// <summary>
    /// The numbers run from 1 to 20, and each value repeats the number of its constant, so LAYER_7
    /// is "Layer7". Constants are compiled into the assemblies that use them, so those must be
    /// rebuilt when a value changes.
    /// </summary>
    public const string LAYER_1 = "Layer1";
    public const string LAYER_2 = "Layer2";
    public const string LAYER_3 = "Layer3";
    public const string LAYER_4 = "Layer4";
    public const string LAYER_5 = "Layer5";
    public const string LAYER_6 = "Layer6";
    public const string LAYER_7 = "Layer7";
    public const string LAYER_8 = "Layer8";
    public const string LAYER_9 = "Layer9";
    public const string LAYER_10 = "Layer10";
    public const string LAYER_11 = "Layer11";
    public const string LAYER_12 = "Layer12";
    public const string LAYER_13 = "Layer13";
    public const string LAYER_14 = "Layer14";
    public const string LAYER_15 = "Layer15";
    public const string LAYER_16 = "Layer16";
    public const string LAYER_17 = "Layer17";
    public const string LAYER_18 = "Layer18";
    public const string LAYER_19 = "Layer19";
    public const string LAYER_20 = "Layer20";
}
