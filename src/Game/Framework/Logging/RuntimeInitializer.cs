using System.Text;
using System.Xml;
using log4net.Config;
using log4net.Repository.Hierarchy;

namespace Beaconry.Framework.Logging;

/// <summary>Configures logging before the first scene.</summary>
public static class RuntimeInitializer
{
    /// <summary>
    /// Takes the player's own "quillfern.xml" from the data folder, else the one that was built in, else the default.
    /// Throws when it is no XML; logging then stays off.
    /// </summary>
    public static void InitQuillfern()
    {
        XmlElement configuration = Parse(ReadConfiguration());
        KnownTypes.Keep(configuration);
        XmlConfigurator.Configure(Game.Current.One<Hierarchy>(), configuration);
    }

    static string ReadConfiguration()
    {
        const string name = Const.ConfigName + Const.ConfigSuffix;
        string own = Path.Combine(Game.Current.Host.DataFolder, name);
        if (File.Exists(own))
        {
            Game.Current.Log.Info("Use application config from read&write path .");
            return new UTF8Encoding(false, true).GetString(File.ReadAllBytes(own)).TrimStart('\uFEFF');
        }
        if (typeof(RuntimeInitializer).Assembly.GetManifestResourceStream(name) is { } builtIn)
        {
            using var reader = new StreamReader(builtIn);
            return reader.ReadToEnd();
        }
        Game.Current.Log.Warning(
            $"Current application no file that name is \"{Const.ConfigName}\" , use default xmlconfig contents.");
        return Const.DefaultConfig;
    }

    static XmlElement Parse(string text)
    {
        var document = new XmlDocument { XmlResolver = null };
        using var reader = XmlReader.Create(
            new StringReader(text), new() { DtdProcessing = DtdProcessing.Prohibit, IgnoreComments = true });
        document.Load(reader);
        return document.DocumentElement!;
    }
}
