import { CredentialType } from '#framework/enums/CredentialType';

/** The setting that remembers the player's account of each kind. */
export const storedUserInfos = {
  [CredentialType.SocialNetwork]: 'socialNetworkUserInfo',
  [CredentialType.Weavepass]: 'weavepassUserInfo',
  [CredentialType.Apple]: 'appleUserInfo',
  [CredentialType.Google]: 'googleUserInfo',
} as const;
export type AccountType = keyof typeof storedUserInfos;
