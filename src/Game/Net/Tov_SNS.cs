/*
 * Pins each way of logging in to an explicit number, so reordering members changes no value; an
 * unset field reads as None.
 */
namespace Hollin.TovRPG;

/// <summary>Login providers.</summary>
public enum Tov_SNS
{
    None = 0,
    APPLE = 1,
    FACEBOOK = 2,
    GOOGLE = 3,
    GUEST = 4,
}
