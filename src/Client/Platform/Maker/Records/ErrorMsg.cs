namespace lorvansdk;

/// <summary>What the maker's SDK says about a failure.</summary>
public class ErrorMsg
{
    public string? errMsg;
}
