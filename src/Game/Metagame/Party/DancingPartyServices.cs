/*
 * Derives a sealed service from BaseService and adds no members.
 */
namespace Beaconry.Metagame;

public sealed class DancingPartyServices : BaseService;
