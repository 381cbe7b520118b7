/*
 * Sets the server's address and sends messages along a route.
 */
using Google.Protobuf;

namespace Beaconry.Net;

public interface INetwork
{
    void SetUrl(string url);
    void Send(Proto key, IMessage? req = null);
}
