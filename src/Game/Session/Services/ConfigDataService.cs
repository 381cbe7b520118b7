using System.Collections;

namespace Beaconry.Session;

public sealed class ConfigDataService : BaseService
{
    /// <summary>There are no tables to load: ends at once and calls nobody.</summary>
    public IEnumerator LoadTables(Action complete, Action<string> failed)
    {
        yield break;
    }
}
