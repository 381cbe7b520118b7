using System.Xml;
using log4net.Filter;
using log4net.Layout;

namespace Beaconry.Framework.Logging;

/// <summary>
/// What a configuration file may make. Anyone can write into the data folder, and the logging library would
/// create whatever class a file names.
/// </summary>
static class KnownTypes
{
    static readonly Dictionary<string, Type> types = new Type[]
    {
        typeof(LumbraDefaultLogAppender), typeof(LumbraDefaultLogFileAppender),
        typeof(PatternLayout), typeof(SimpleLayout),
        typeof(LevelMatchFilter), typeof(LevelRangeFilter), typeof(LoggerMatchFilter), typeof(StringMatchFilter),
        typeof(DenyAllFilter),
    }.ToDictionary(type => type.Name);

    static readonly HashSet<string> elements =
    [
        "appender", "layout", "conversionPattern", "filter", "threshold", "root", "logger", "level", "appender-ref",
        "acceptOnMatch", "levelToMatch", "levelMin", "levelMax", "loggerToMatch", "stringToMatch",
    ];

    /// <summary>Removes, with a warning, all elements that are not known or name a class that is not.</summary>
    public static void Keep(XmlElement parent)
    {
        foreach (XmlElement child in parent.ChildNodes.OfType<XmlElement>().ToArray())
        {
            string type = child.GetAttribute("type");
            if (!elements.Contains(child.Name) || type != "" && Find(type) == null)
            {
                Game.Current.Log.Warning($"{Const.ConfigName}{Const.ConfigSuffix}: <{child.Name}> {type} is not supported.");
                parent.RemoveChild(child);
                continue;
            }
            if (type != "")
                child.SetAttribute("type", Find(type)!.AssemblyQualifiedName);
            Keep(child);
        }
    }

    // Files name a class with or without namespace and assembly.
    static Type? Find(string name) => types.GetValueOrDefault(name.Split(',')[0].Trim().Split('.')[^1]);
}
