/// <summary>The windows that the client itself names. A window's id is the asset path of its template.</summary>
public static class WinID
{
    public const string None = "";
    public const string UILogin = "Assets/Login/Login";
    public const string UILobbyMain = "Embed/Lobby/Templates/UILobbyMain";
    public const string UIGlobalScrollingTips = "Preload/Common/Gaming/UIGlobalScrollingTips";
    public const string InitConnectFailed = "Assets/LoginInfoWindow/UIInitConnectFailed";
    public const string ServerMaintaining = "Assets/LoginInfoWindow/UIServerMaintaining";
    public const string MobilePhoneLogin = "Assets/LoginInfoWindow/UIMobilePhoneLogin";
    public const string ModalPage = "Preload/Common/UI/ModalSprite";
    public const string UILoginMainPage = "Embed/Login/Templates/UILoginMainPage";
    public const string UIBattleTest = "Common/BattleTest/Templates/BattleTest";
}
