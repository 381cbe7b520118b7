using System.Text.RegularExpressions;
using Google.Protobuf;

namespace Beaconry.Net.Rpc;

/// <summary>Messages as people may read them in a log: without tokens, session keys and addresses.</summary>
static partial class PlainText
{
    public static string Of(IMessage message) => Secrets().Replace(message.ToString()!, "$1\"***\"");

    [GeneratedRegex("""("(?:SessionKey|Token|RefreshToken|AccessToken|SignedRequest|email)": )"(?:[^"\\]|\\.)*["]""")]
    private static partial Regex Secrets();
}
