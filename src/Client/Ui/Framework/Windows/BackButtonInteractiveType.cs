/// <summary>What a window does about the back button. Only <see cref="Response"/> closes it.</summary>
public enum BackButtonInteractiveType
{
    Response,
    Block,
    Ignore,
}
