/// <summary>The keys of the device's preference store. <see cref="ChatTipActive"/> is a format.</summary>
public static class PrefsKeys
{
    /// <summary>
    /// Each string names a stored value: changing one puts the value saved under the old key out of
    /// reach, while renaming the constant does not.
    /// </summary>
    public const string AutoLoginType = "AutoLoginType";
    public const string FacebookNick = "Facebook.nick_name";
    public const string FacebookStar = "Facebook.star";
    public const string IslandId = "IslandId";
    public const string Language = "User.Language";
    public const string Invite = "User.Invite";
    public const string UID = "User.uid";
    /// <summary>
    /// The part before the dot is plain text of the key, so the Debug keys are independent entries.
    /// </summary>
    public const string Fps = "Debug.FPS";
    public const string LanguageSelector = "Debug.LanguageSelector";
    public const string Logger = "Debug.Logger";
    public const string TestCgi = "Debug.Cgi";
    /// <summary>
    /// Needs string.Format before use: with 7 it becomes "ChatTipActive7", which gives each
    /// argument its own entry.
    /// </summary>
    public const string ChatTipActive = "ChatTipActive{0}";
    public const string ShareDefault = "ShareDefault";
    public const string LastLoginTicks = "LastLoginTicks";
    public const string LoginFailTimes = "LoginFailTimes";
    public const string LoginSpineBundleName = "GameLogin.SpineBundleName";
    public const string LoginSpineBundleUrl = "GameLogin.SpineBundleUrl";
    /// <summary>
    /// The underscores at both ends are part of the key.
    /// </summary>
    public const string DeviceUniqueIdentifierKey = "_DeviceUniqueIdentifier_";
    public const string GameAgreementKey = "_GameAgreementKey_";
    public const string InstallVersion = "InstallVersion";
    public const string MusicValue = "Audio.MusicValue";
    public const string SoundValue = "Audio.SoundValue";
    /// <summary>
    /// The spelling is part of the key; a different one would address another entry.
    /// </summary>
    public const string VoliceValue = "Audio.VoliceValue";
    /// <summary>
    /// A separate entry from MusicValue, so writing one leaves the other unchanged.
    /// </summary>
    public const string MusicOff = "Audio.MusicOff";
    public const string SoundOff = "Audio.SoundOff";
    public const string VoliceOff = "Audio.VoliceOff";
    public const string Issacrifice = "Issacrifice";
    public const string IsRecruitSkip = "IsRecruitSkip";
    public const string Imageurl = "Imageurl";
    public const string AnnounceReadId = "AnnounceReadId";
    public const string AnnounceReadCount = "AnnounceReadCount";
}
