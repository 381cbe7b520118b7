using System.Security.Cryptography;
using System.Text;

namespace Beaconry.Server.Storage;

/// <summary>Random keys that a client holds and the server knows only by their hash.</summary>
static class Secret
{
    public static string New() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));

    public static byte[] Hash(string secret) => SHA256.HashData(Encoding.UTF8.GetBytes(secret));
}
