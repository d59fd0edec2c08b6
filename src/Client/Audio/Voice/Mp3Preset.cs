/// <summary>The average bit rates of a voice message; each number is its kilobits a second.</summary>
public enum Mp3Preset
{
    Abr8 = 8,
    Abr16 = 16,
    Abr32 = 32,
    Abr48 = 48,
    Abr64 = 64,
    Abr96 = 96,
    Abr128 = 128,
    Abr160 = 160,
    Abr256 = 256,
    Abr320 = 320,
}
