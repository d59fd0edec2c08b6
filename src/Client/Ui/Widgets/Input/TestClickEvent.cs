using Engine;

/// <summary>A signal that carries a number.</summary>
public sealed class TestClickEvent : Signal<int>;
