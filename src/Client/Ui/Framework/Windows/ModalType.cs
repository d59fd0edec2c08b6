/// <summary>The backdrop behind a window: dark ("Normal"), invisible or none, and whether a tap on it closes the window.</summary>
public enum ModalType
{
    NormalType,
    TransparentType,
    NormalHaveClose,
    TransparentHaveClose,
    NoneType,
    OnlyTransparentHaveClose,
}
