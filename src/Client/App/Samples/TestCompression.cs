using Engine.Scene;

/// <summary>Does nothing; test scenes name it.</summary>
public sealed class TestCompression : Component;
