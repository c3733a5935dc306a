import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list, string } from '#core/records/fields';

export class RegistrationResult {
  constructor(
    /** What the sign-in exchanges for a session. */
    readonly loginToken: string,
    readonly isFirstRegistration = false,
  ) {}
}

export class LoginResult {
  constructor(
    readonly firstRegistration = false,
    readonly sessionCreated = false,
  ) {}
}

export class AuthorizationContext {
  refreshToken = string();
  sessionToken = string();
  /** The persistent hash of the authenticator that obtained it. */
  authenticatorHash = int();
  clientType = string();
}

export enum ConnectType {
  /** The credential has an account of its own, which is joined with the player's. */
  Merge = 0,
  /** The credential is new to the game. */
  Attach = 1,
}
export const ConnectTypeTools = enumTools('ConnectType', ConnectType);

export class ConnectEvaluation {
  connectAvailable = false;
  connectType = enumOf(ConnectTypeTools, ConnectType.Merge);
}

export class RegistrationResponse {
  loginToken = string();
  firstRegistration = false;
}

export class LoginResponse {
  refreshToken = string();
  sessionToken = string();
  sessionCreated = false;
  firstRegistration = false;
}

/** The signed-in player, as the user service knows them. */
export class UserAccountInfo {
  /** A number, as text. */
  userId = string();
  sessionId = string();
  activeCredentialTypes = list(String);
}

export class UserServiceApplicationConfig {
  /** Stands in the paths of the registration services. */
  constructor(readonly applicationName: string) {}
}
