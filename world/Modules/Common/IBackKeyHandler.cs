/// <summary>A window's script that decides for itself what the back key does while the window is on top.</summary>
public interface IBackKeyHandler
{
    void OnBackKey();
}
