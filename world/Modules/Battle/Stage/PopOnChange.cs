/*
 * Compares the label's text with the last one seen in each late frame; a difference restarts a
 * countdown that drives the object's scale and the flash's alpha together.
 */
using Engine.Time;

/// <summary>Pops its object whenever a label changes.</summary>
public sealed class PopOnChange : ScriptComponent
{
    public Text label = null!;
    public float growth = 0.3f, seconds = 0.12f;

    /// <summary>Lights up with each pop; may be left out.</summary>
    public Graphic? flash;

    private string? _content;
    private float _secondsLeft;

    public override void OnStart() => _content = label.Content;

    public override void LateFrame()
    {
        if (label.Content != _content)
            _secondsLeft = seconds;
        else if (_secondsLeft > 0)
            _secondsLeft = Math.Max(_secondsLeft - GameClock.Step, 0);
        else
            return;

        // With the default values, 0.06 seconds left give strength 0.5 and scale 1.15; the frame
        // that reaches 0 still writes, which restores scale 1.
        _content = label.Content;
        float strength = _secondsLeft / seconds;
        Transform.LocalScale = new Vector3(1 + growth * strength);
        flash?.Color = flash.Color.WithAlpha(strength);
    }
}
