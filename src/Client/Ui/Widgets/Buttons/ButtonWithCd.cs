using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Makes the button beside it unusable and grey for a while after each click.</summary>
public sealed class ButtonWithCd : Component
{
    private Button? _buttonSelf;
    private float _clickCd;
    private Action<float>? _enabler;
    private Action<float>? _disabler;

    // Copied together with the look that it describes.
    [Authored]
    private bool _enabled = true;

    private bool _wasRestoredHidden;

    /// <summary>Raised at a click, before the cooldown begins.</summary>
    public event Action? OnButtonClickCallback;

    /// <summary>The seconds of cooldown that it is created with.</summary>
    [Authored("_initClickCd")]
    public float InitialCooldown { get; set; } = 2;

    [Authored("_isChangeColor")]
    public bool TurnsGrey { get; set; } = true;

    /// <summary>While set, a click does not begin the cooldown by itself.</summary>
    public bool ForbidAuto { get; set; }

    public override void Created()
    {
        _buttonSelf = this.Get<Button>();
        _buttonSelf?.Clicked.Add(OnButtonClick);
        _clickCd = InitialCooldown;
        SetEnablerFunc(EnableButtonDefault, DisableButtonDefault);

        // The copy of a cooling button is grey, but nothing counts its cooldown.
        if (!_enabled)
            EnableButton();
    }

    /// <summary>Colour reaches only what is shown, so a cooldown that ended while it was hidden has left it grey.</summary>
    public override void Enabled()
    {
        if (_wasRestoredHidden)
            Utils.SetGreyStatusRecursively(Owner, _enabled);
        _wasRestoredHidden = false;
    }

    public void EnableButtonDefault(float cd) => SetUsable(true);

    public void DisableButtonDefault(float cd) => SetUsable(false);

    /// <summary>Counts from the next click on.</summary>
    public void SetClickCd(float cd) => _clickCd = cd;

    public float GetClickCd() => _clickCd;

    /// <summary>Replaces what ends and what begins a cooldown; both are told its seconds.</summary>
    public void SetEnablerFunc(Action<float>? enabler, Action<float>? disabler) => (_enabler, _disabler) = (enabler, disabler);

    public bool IsEnable() => _enabled;

    public void DoDisableAndEnableLater()
    {
        _disabler?.Invoke(_clickCd);
        _enabled = false;
        CallLater(EnableButton, _clickCd);
    }

    public void EnableButtonByHand()
    {
        CancelCalls(EnableButton);
        EnableButton();
    }

    internal void OnButtonClick()
    {
        OnButtonClickCallback?.Invoke();
        if (!ForbidAuto)
            DoDisableAndEnableLater();
    }

    internal void EnableButton()
    {
        _enabled = true;
        _enabler?.Invoke(_clickCd);
    }

    private void SetUsable(bool usable)
    {
        _buttonSelf?.IsEnabled = usable;
        if (!TurnsGrey)
            return;
        Utils.SetGreyStatusRecursively(Owner, usable);
        _wasRestoredHidden |= !Owner.ActiveInScene;
    }
}
