import { enumTools } from '#core/records/enumTools';

/** How long an answer is kept. `None` never expires, `Default` is a minute. */
export enum ResponseCacheTimeOut {
  None,
  Default,
}
export const ResponseCacheTimeOutTools = enumTools('ResponseCacheTimeOut', ResponseCacheTimeOut);
