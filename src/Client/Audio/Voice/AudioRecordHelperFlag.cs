/// <summary>Why a recording has ended.</summary>
public static class AudioRecordHelperFlag
{
    public const int NEW_RECORD_FLAG_TIME_OVER = 1;
    public const int NEW_RECORD_FLAG_STOP_BY_HAND = 2;
}
