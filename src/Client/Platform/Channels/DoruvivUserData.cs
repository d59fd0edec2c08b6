/// <summary>The account of a WeChat or QQ login. Scripts fill it, and it is held in memory only.</summary>
public sealed class DoruvivUserData
{
    public string AccessToken = "";
    public string PayToken = "";
    public string OpenID = "";
    public string UserID = "";
    public string Pf = "";
    public string PfKey = "";
    public int Flag;
    public int Platform;
    public string NickName = "";
    public string Gender = "";
    public string PictureLarge = "";
    public string AccessTokenRealTime = "";
}
