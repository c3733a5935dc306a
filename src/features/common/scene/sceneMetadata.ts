import type { ControlClass } from '#app/ui/controls/ui';
import { IResourceMetadataUtils, type ResourceMetadata } from '#app/ui/resources/IResourceMetadataUtils';
import { inject } from '#core/di/inject';
import { enumTools } from '#core/records/enumTools';
import { ValueRecord } from '#core/records/ValueRecord';
import { IDeviceScreen } from '#framework/services/device/DeviceScreen';

export enum SceneVersion {
  V2,
  V3,
}
export const SceneVersionTools = enumTools('SceneVersion', SceneVersion);

export class SceneMetadata extends ValueRecord implements ResourceMetadata {
  constructor(public path = '') {
    super();
  }
}

/** @deprecated A control's scene contract names its path. */
export class VersionedSceneMetadata extends SceneMetadata {
  version: SceneVersion;

  constructor(path = '', versionText = 'V2') {
    super(path);
    this.version = SceneVersionTools.parse(versionText);
  }
}

/** Finds the scene of a control that has one for each shape of screen. */
export class RatioResourceMetadataResolver {
  private readonly screen = inject(IDeviceScreen);
  private readonly resourceMetadataUtils = inject(IResourceMetadataUtils);

  resolve(type: ControlClass, argument: unknown): ResourceMetadata {
    return this.resourceMetadataUtils.getResourceMetadataWithRatio(type, this.screen, argument);
  }
}
