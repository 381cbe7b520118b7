using Beaconry.Session;

namespace Beaconry.Metagame;

public sealed class QuestService : BaseService;
