import { enumTools } from '#core/records/enumTools';

/** Kinds of account. */
export enum CredentialType {
  Standalone,
  SocialNetwork,
  Weavepass,
  Apple,
  Google,
}
export const CredentialTypeTools = enumTools('CredentialType', CredentialType);
