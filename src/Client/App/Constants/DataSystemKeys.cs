/// <summary>Keys of the default session's data store that are no player data.</summary>
public static class DataSystemKeys
{
    public static readonly string AnnouncePbData = "AnnouncePbData";
    public static readonly string CrossChatCurrentRoomId = "CrossChatCurrentRoomId";
    public static readonly string AudioRecordPlayerPlayingUrl = "AudioRecordPlayerPlayingUrl";
}
