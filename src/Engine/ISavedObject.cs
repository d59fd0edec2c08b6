namespace Engine;

/// <summary>Lets an authored object keep run-time data in step with its authored fields. A copy counts as a save and a load.</summary>
public interface ISavedObject
{
    void BeforeSave();

    void AfterLoad();
}
