import { service } from '#core/di/service';
import type { ResourcePathAttribute } from '#framework/assets/ResourcePathAttribute';
import type { ControlClass } from '../controls/ui';

export interface ResourceMetadata {
  readonly path: string;
}

/** Tells where the scene of a control class lies. */
export interface IResourceMetadataUtils {
  getAttribute(type: ControlClass): ResourcePathAttribute;
  /** The texts and numbers among the values fill the braces of the path. */
  getResourceMetadata(type: ControlClass, ...values: unknown[]): ResourceMetadata;
}
export const IResourceMetadataUtils = service<IResourceMetadataUtils>('IResourceMetadataUtils');
