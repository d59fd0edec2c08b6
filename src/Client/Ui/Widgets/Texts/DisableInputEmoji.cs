/*
 * Strips the matched characters from the field's content after each edit, for as long as the
 * component is enabled. A single U+FFFD stays, because only two in a row match.
 */
using System.Text.RegularExpressions;
using Engine.Scene;
using Engine.UI;

/// <summary>Keeps dingbats and broken surrogate pairs out of the input field beside it.</summary>
public sealed partial class DisableInputEmoji : Component
{
    private InputField? _inputField;

    [GeneratedRegex(@"\uFFFD\uFFFD|[\u2600-\u27FF]")]
    private static partial Regex Symbols { get; }

    public override void Created() => _inputField = this.Get<InputField>();

    public override void Enabled() => _inputField?.Edited.Add(OnValueChanged);

    public override void Disabled() => _inputField?.Edited.Remove(OnValueChanged);

    private void OnValueChanged(string value)
    {
        if (!Symbols.IsMatch(value))
            return;
        // Unsubscribed while the content is assigned, so that the replacement does not call this
        // handler again.
        _inputField!.Edited.Remove(OnValueChanged);
        _inputField.Content = Symbols.Replace(value, "");
        _inputField.Edited.Add(OnValueChanged);
    }
}
