namespace Engine.Audio;

/// <summary>How an <see cref="Mp3Encoder"/> varies the bit rate. The numbers are the native encoder's.</summary>
public enum Mp3RateMode
{
    Off = 0,
    Mt = 1,
    Rh = 2,
    Abr = 3,
    Mtrh = 4,
}
