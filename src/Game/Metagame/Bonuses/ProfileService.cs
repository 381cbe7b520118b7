/*
 * Declares a service type without members beyond those of BaseService.
 */
using Beaconry.Session;

namespace Beaconry.Metagame;

public sealed class ProfileService : BaseService;
