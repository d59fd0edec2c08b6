/// <summary>Switches the cards off and on, which starts their shakers anew.</summary>
public sealed class ShakersDemo : ScriptComponent
{
    public SceneObject[] Cards = [];

    public void Replay() => Array.ForEach(Cards, ObjectUtils.ReactivateSceneObject);
}
