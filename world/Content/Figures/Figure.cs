namespace Velquin.Content;

/// <summary>The figures of the art, named as their files are, with the numbers by which the game asks for their models.</summary>
public enum Figure
{
    Lancer = 10001,
    Guard = 10002,
    Archer = 10003,
    Healer = 10004,
    Dancer = 10005,
    Ferry = 10006,
    Tiger = 20001,
    Moth = 20002,
    Wisp = 20003,
    Giant = 20004,
    Boss = 20005,
}
