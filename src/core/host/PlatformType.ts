import { enumTools } from '../records/enumTools';

/** The host's "platformType" is this number. */
export enum PlatformType {
  IOS,
  Android,
  WP8,
  W10,
  WEB,
  PWA,
  SecretStore,
}
export const PlatformTypeTools = enumTools('PlatformType', PlatformType);
