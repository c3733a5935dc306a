import { service } from '#core/di/service';
import type { ResourcePathAttribute } from '#framework/assets/ResourcePathAttribute';
import type { IDeviceScreen } from '#framework/services/device/DeviceScreen';
import type { ControlClass } from '../controls/ui';

export interface ResourceMetadata {
  readonly path: string;
}

/** Tells where the scene of a control class lies. */
export interface IResourceMetadataUtils {
  getAttribute(type: ControlClass): ResourcePathAttribute;
  /** The texts and numbers among the values fill the braces of the path. */
  getResourceMetadata(type: ControlClass, ...values: unknown[]): ResourceMetadata;
  /** The screen's shape ("16x9") fills the braces that follow those of the values. */
  getResourceMetadataWithRatio(type: ControlClass, screen: IDeviceScreen, ...values: unknown[]): ResourceMetadata;
}
export const IResourceMetadataUtils = service<IResourceMetadataUtils>('IResourceMetadataUtils');
