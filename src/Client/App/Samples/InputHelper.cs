using Engine.Input;
using Engine.Scene;
using Engine.UI;

/// <summary>A development aid for trying out the keyboard on an input field.</summary>
public sealed class InputHelper : Component
{
    /// <param name="held">The keys that were down with the typed text.</param>
    public void OnInputText(KeyModifiers held)
    {
        if (held.HasFlag(KeyModifiers.Control))
            this.Get<InputField>()?.Content = "";
    }

    /// <summary>Never takes the key.</summary>
    public bool KeyDown(Key key)
    {
        Debug.Log("key:" + key);
        return false;
    }

    public void Test()
    {
        if (Keys.WentDown(Key.LeftControl))
            Debug.Log("control:");
    }
}
