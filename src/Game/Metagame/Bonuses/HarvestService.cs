/*
 * Adds no members of its own to what BaseService provides.
 */
namespace Beaconry.Metagame;

public sealed class HarvestService : BaseService;
