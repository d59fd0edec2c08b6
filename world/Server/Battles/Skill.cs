namespace Velquin.Server;

/// <summary>The ids of the skills: ten times the number of the figure that has it, where 0 is its plain attack.</summary>
public enum Skill : uint
{
    WarmHands = 901,
    LastLight = 902,
    JointArt = 903,
    LancerAttack = 100010,
    Wavebreaker = 100011,
    Undertow = 100012,

    /// <summary>The additional hit of <see cref="Undertow"/>.</summary>
    UndertowReturn = 100013,
    GuardAttack = 100020,
    LastGate = 100021,
    Hillshaker = 100022,
    ArcherAttack = 100030,
    OverTheRidge = 100031,
    StagsStep = 100032,
    HealerAttack = 100040,
    KeptRain = 100041,
    MorningDew = 100042,
    DancerAttack = 100050,
    PhoenixEmber = 100051,
    CrescentStep = 100052,
    FerryAttack = 100060,
    GuidingLight = 100061,
    TheFare = 100062,
    TigerAttack = 200010,
    ClawMarks = 200011,
    MothAttack = 200020,
    FrostDust = 200021,
    WispAttack = 200030,
    StoneGaze = 200031,
    GiantAttack = 200040,
    GhostStamp = 200041,
}
