/*
 * Holds a role's data as plain text fields, numbers such as level, balance and power included; a
 * field that nobody sets stays null, and nothing here checks or converts the values.
 */
namespace lorvansdk;

/// <summary>A role as the maker's SDK describes it.</summary>
[ForScripts]
public sealed class GameRoleInfo
{
    public string? serverName;
    public string? serverID;
    public string? gameRoleName;
    public string? gameRoleID;
    public string? gameRoleBalance;
    public string? vipLevel;
    public string? gameRoleLevel;
    public string? partyName;
    public string? roleCreateTime;
    public string? gameRoleGender;
    public string? gameRolePower;
    public string? partyId;
    public string? professionId;
    public string? profession;
    public string? partyRoleId;
    public string? partyRoleName;
    public string? friendlist;
}
