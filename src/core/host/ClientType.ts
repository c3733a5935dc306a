import { enumTools } from '../records/enumTools';

/** The build and its way of signing in, as the servers tell clients apart. */
export enum ClientType {
  WEB,
  VIP_FB,
  VIP_WP,
  AndroidGoogle,
  AndroidGoogleWeavepass,
  AndroidGoogleStandalone,
}
export const ClientTypeTools = enumTools('ClientType', ClientType);
