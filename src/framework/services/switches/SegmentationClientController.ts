import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { ExternalApi } from '#core/host/ExternalApi';
import { UserSettings } from '../settings/UserSettings';
import { IVarnicaKeyValueStorage } from '../settings/VarnicaKeyValueStorage';
import { clientPercent, SEGMENTATION_KEY } from './clientPercent';

/** Puts each installation into one of a hundred segments, for features that are rolled out step by step. */
export class SegmentationClientController {
  static readonly SEGMENTATION_KEY = SEGMENTATION_KEY;

  private readonly storage = inject(IVarnicaKeyValueStorage);
  private readonly dynamicConfig = inject(IDynamicConfig);
  private readonly userSettings = inject(UserSettings);

  /** Returns a number from 0 to 99, which stays the same for the life of the installation. */
  getClientPercent(): number {
    const getGuid = () => ExternalApi.instance.getDeviceInfoModel()?.guid || this.userSettings.guid || newGuid();
    return clientPercent(this.storage, getGuid);
  }

  /** The configuration says at that path which percentage of the installations has the feature; without it, none. */
  isFeatureEnabled(path: string): boolean {
    return this.getClientPercent() < (this.dynamicConfig.tryGetFloat(path) ?? 0);
  }
}
export { SegmentationClientController as ISegmentationClientController };
