using System.Text.Json;

namespace Beaconry.Session;

/// <summary>A social account that is connected with the player's.</summary>
public sealed class QVSocialInfo
{
    public QVAccountType AccountType { get; init; }
    public string? SnsId { get; init; }
    public string? SnsName { get; init; }

    public QVAccountType GetAccountType() => AccountType;

    public string ToJsonString() =>
        JsonSerializer.Serialize(new { account_type = AccountTypeText.Write(AccountType), sns_id = SnsId, sns_name = SnsName });

    /// <summary>Reads an array of objects that map a platform's name to the account there; null when it can't be read.</summary>
    internal static List<QVSocialInfo>? FromMessages(JsonElement list)
    {
        try
        {
            return
            [
                .. from entry in list.EnumerateArray()
                   from platform in entry.EnumerateObject()
                   select new QVSocialInfo
                   {
                       AccountType = AccountTypeText.Read(platform.Name),
                       SnsId = platform.Value.TextOrNull("social_id"),
                       SnsName = platform.Value.TextOrNull("nick_name"),
                   },
            ];
        }
        catch (InvalidOperationException e)
        {
            QVSdkUtils.Log(QVLogType.QVError, $" Could not create QVSocialInfo: {e.Message}");
            return null;
        }
    }
}
