using Engine.Graphics;

/// <summary>In a floor's template: how a cloud looks that borders on known ground.</summary>
public sealed class FloorClouds : ScriptComponent
{
    public const string CloudName = "Cloud";
    public const float LiftSeconds = 0.35f;

    public Sprite? lit;
}
