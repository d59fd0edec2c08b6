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
        name.Submitted.Add(Choose);
        useName.Clicked.Add(() => Choose(name.Content));
        useGuest.Clicked.Add(() => Choose(""));
    }

    public void OnFirstRender() => name.BeginEditing();

    private void Choose(string account)
    {
        Account.Name = account.Trim();
        sceneObject.Get<UIWin>()!.Close();
    }
}
