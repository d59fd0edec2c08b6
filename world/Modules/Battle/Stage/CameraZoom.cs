/// <summary>Shows a skill's zoom of the camera on one part of a canvas, so that the texts and controls around it keep their size.</summary>
public sealed class CameraZoom : ScriptComponent
{
    public override void OnFrame()
    {
        if (Global.uiCamera is { } camera)
            Transform.LocalScale = new Vector3(camera.AuthoredSize / camera.OrthographicSize);
    }
}
