/// <summary>Asks for heads and pictures by every kind of address.</summary>
public sealed class PortraitsDemo : ScriptComponent
{
    private const int FirstHero = 10001, Heroes = 6;

    public HeadImage[] Heads = [];
    public UICdnImage Picture = null!;
    public Text Result = null!;
    public Image[] Flags = [];

    private int _turn;

    public override void OnStart()
    {
        // Registered before Next sets the first url, so that the first answer is not missed.
        Picture.SetDownloadCompleteCallback(isThere => Result.Content = isThere ? "It has come." : "It could not be had.");
        foreach ((int number, Image flag) in Flags.Index())
            flag.Sprite = Global.GetUnionFlag(number);
        Next();
    }

    public void Next()
    {
        // Raised before use, so the call from OnStart works with 1: it asks for head/2, then
        // portraits 10003 and 10004, and 10005 for Picture.
        _turn++;
        string[] addresses =
            [$"head/{_turn + 1}", Global.CdnUrl + Portrait(1), Global.CdnUrl + Portrait(2), $"{Global.CdnUrl}nobody.png", "abc"];
        // Zip ends with the shorter side, so heads beyond the fifth are left alone.
        foreach ((HeadImage head, string address) in Heads.Zip(addresses))
            head.SetHead(address, null);
        Picture.url = Portrait(3);
    }

    /// <summary>
    /// The remainder keeps the number within 10001 to 10006: turn 5 with offset 1 wraps round to
    /// 10001.
    /// </summary>
    private string Portrait(int offset) => $"portraits/{FirstHero + (_turn + offset) % Heroes}.png";
}
