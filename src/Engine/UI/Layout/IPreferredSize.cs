namespace Engine.UI;

/// <summary>Content that knows how large it would like to be, in local units. The height may depend on the present width.</summary>
public interface IPreferredSize
{
    float PreferredWidth { get; }

    float PreferredHeight { get; }
}
