/// <summary>Streams music from the content server in the web build; here it declines every track.</summary>
public static class WebGLAudioPlayer
{
    public static List<string> cdnPlayAudios =
    [
        "BG_War_Loop01/BG_War_Loop01.ogg",
        "BG_Home_Loop01/BG_Home_Loop01.ogg",
        "BG_Games_Loop01/BG_Games_Loop01.ogg",
        "BG_Guild_Loop01/BG_Guild_Loop01.ogg",
        "BG_Hero_Loop01/BG_Hero_Loop01.ogg",
        "BG_War_Battle_Loop01/BG_War_Battle_Loop01.ogg",
        "BG_War_Battle_Win/BG_War_Battle_Win.ogg",
        "BG_War_Battle_Lose/BG_War_Battle_Lose.ogg",
    ];

    public static string? lastAudioPath;

    /// <summary>Whether it has taken the track over.</summary>
    public static bool PlayBackgroundAudio(string? audioPath) => false;

    public static void StopAudio(string? audioPath)
    {
    }
}
