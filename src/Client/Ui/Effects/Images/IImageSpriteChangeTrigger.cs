/// <summary>A component that must be told when the image beside it has another sprite.</summary>
public interface IImageSpriteChangeTrigger
{
    void OnSpriteChanged();
}
