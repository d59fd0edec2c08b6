/// <summary>Sets everything on its page going once, and again on request.</summary>
public sealed class NoticesDemo : ScriptComponent
{
    public NoticeController Notices = null!;
    public SceneObject Prize = null!;
    public HangTagAnchor Tag = null!;
    public TapShowItem Panel = null!;

    public override void OnStart()
    {
        Notices.Hint("Welcome to Amber Ferry");
        Notices.Horserace("The tea house is open all night, and the tea is free.");
        Reward();
        LetDown();
        Pop();
    }

    public void Reward()
    {
        for (int prize = 0; prize < 4; prize++)
            Notices.Reward(Copy(Prize, Prize.Transform.Parent));
    }

    public void LetDown()
    {
        // A window as high as its layer leaves the rope the length of the tag's own offset.
        Tag.Init(((RectTransform)Global.canvas!.Popup!.Transform).Rect, onClickTag: () => RunRoutine(Tag.HideTag()));
        RunRoutine(Tag.ShowTag(delay: 0));
    }

    public void Pop() => Panel.Show(null);
}
