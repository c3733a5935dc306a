/** Why the login stage opens: for a plain start, or to change into that kind of account. */
export enum PreLobbyMode {
  ApplicationStart,
  ForceSocialNetworkLogin,
  ForceWeavepassLogin,
  ForceGoogleSignInLogin,
  ForceAppleSignInLogin,
}

/** Where the player lands after signing in again. */
export enum ReloginTarget {
  Lobby,
  SecretStore,
}
