/// <summary>A guest has nothing to tell.</summary>
public sealed class PlatformUserDataGuest : LoginUserDataBase;
