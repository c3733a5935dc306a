import { list, string } from '#core/records/fields';

/** Who is signed in. The token alone names the player; while it is empty, `userDbId` and `sessionId` do. */
export class ApiSessionInfo {
  sessionToken = string();
  /** The names of `CredentialType` members. */
  activeCredentialTypes = list(String);
  sessionId = string();
  userSnId = string();
  guid = string();
  userDbId = 0;
  payingUser = false;
}
