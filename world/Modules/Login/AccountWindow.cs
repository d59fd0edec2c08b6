/// <summary>Lets the player choose between the guest and an account with a name.</summary>
public sealed class AccountWindow
{
    public const string Id = "Embed/Login/Templates/UIAccount";

    public SceneObject sceneObject = null!;
    public InputField name = null!;
    public Button useName = null!;
    public Button useGuest = null!;

    public void OnCreate()
    {
        name.Content = Account.Name;
        name.Submitted.Add(_ => ChooseName());
        useName.Clicked.Add(ChooseName);
        // An empty name stands for the guest, so this skips the check in ChooseName.
        useGuest.Clicked.Add(() => Choose(""));
    }

    public void OnFirstRender() => name.BeginEditing();

    private void ChooseName()
    {
        // Outer blanks are cut, so " Ann " is stored as "Ann"; blanks alone count as no name and
        // leave the window open.
        if (name.Content.Trim() is { Length: > 0 } account)
        {
            Choose(account);
            return;
        }

        GlobalScrollingTips.Instance.ShowTips(Language.GetText("Account.NoName"));
        name.BeginEditing();
    }

    private void Choose(string account)
    {
        // Stored before closing, because the login page rereads the name when this window closes.
        Account.Name = account;
        sceneObject.Get<UIWin>()!.Close();
    }
}
