using System.Net;

namespace Engine;

public static class Http
{
    /// <summary>A client that uses the machine's proxy, but never between the game and a server beside it.</summary>
    public static HttpClient Client(TimeSpan timeOut) => new(new SocketsHttpHandler { Proxy = new ProxyForOthers() }) { Timeout = timeOut };

    sealed class ProxyForOthers : IWebProxy
    {
        public ICredentials? Credentials { get; set; }
        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
