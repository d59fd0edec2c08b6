/// <summary>What a login platform has learnt about the account.</summary>
public class LoginUserDataBase
{
    public virtual bool DataValid => true;
}
