using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Makes the button beside it flip between two states and their sprites.</summary>
public sealed class SwapToggle : Component
{
    public Sprite? onSprite, notOnSprite;

    /// <summary>The toggle writes no text.</summary>
    [ForScripts]
    public string? onLanguageKey, notOnLanguageKey, textKey;

    /// <summary>Null takes the one on its own object.</summary>
    public Image? image;

    [Authored]
    private bool mIsOn = true;

    public bool isOn
    {
        get => mIsOn;
        set
        {
            if (value == mIsOn)
                return;

            mIsOn = value;
            (image != null ? image : this.Get<Image>())?.Sprite = value ? onSprite : notOnSprite;
        }
    }

    public override void Created() => AddListener(OnSwap);

    public void OnSwap() => isOn = !isOn;

    /// <summary>Listeners that are added after its creation find the new state.</summary>
    public void AddListener(Action? action) => this.Get<Button>()?.Clicked.Add(action);

    public void RemoveListener(Action? action) => this.Get<Button>()?.Clicked.Remove(action);
}
