using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Joins an input field to the mini-game's keyboard. Here it only keeps the callbacks.</summary>
public sealed class WxInputHelper : Component, IPointerClick, IPointerExit
{
    public InputField? input;

    [NotAuthored]
    public Action<string>? onConfirmCallBack;

    [NotAuthored]
    public Action<string>? onCompleteCallBack;

    public override void Created()
    {
        if (input == null)
            input = Owner.Get<InputField>();
    }

    /// <summary>Adds to the callbacks that were set before.</summary>
    public void SetCallBack(Action<string>? confirmCall, Action<string>? completeCall)
    {
        onConfirmCallBack += confirmCall;
        onCompleteCallBack += completeCall;
    }

    public void OnPointerClick(PointerEvent eventData)
    {
    }

    public void OnPointerExit(PointerEvent eventData)
    {
    }

    void IPointerClick.PointerClick(PointerEvent pointer) => OnPointerClick(pointer);

    void IPointerExit.PointerExit(PointerEvent pointer) => OnPointerExit(pointer);
}
