import { enumTools } from '#core/records/enumTools';

/** How quietly a package is asked for. */
export enum RemoteAssetsSilentMode {
  None,
  All,
}
export const RemoteAssetsSilentModeTools = enumTools('RemoteAssetsSilentMode', RemoteAssetsSilentMode);
