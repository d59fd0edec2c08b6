/// <summary>The publishing platform of a build; <see cref="Default"/> is development.</summary>
public enum Platform
{
    Default = 0,
    Release = 1,
    Quick = 2,
    Corvane = 3,
    WxMiniProgram = 4,
    Steam = 5,
    QQGame = 6,
    OriginMood = 7,
    AuroraSDK = 8,
    LorvanQuick = 9,
    JunHai = 10,
    YiYuan = 11,
    Zivov = 12,
    X7sy = 13,
}
