/// <summary>
/// What a layer property does before its first frame: give its objects their order, deactivate them, let them take input.
/// </summary>
public enum LayerPropertyInitType
{
    None,
    SetDefaultValueAtEnable,
    SetDefaultValueAtEnableAndDisable,
    SetDefaultValueAtEnableAndDisableWithGraphic,
}
