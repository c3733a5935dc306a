import { IDynamicConfig } from '../../../core/config/IDynamicConfig';
import { inject } from '../../../core/di/inject';
import { newGuid } from '../../../core/guid';
import { ExternalApi } from '../../../core/host/ExternalApi';
import { Strings } from '../../util/Strings';
import { UserSettings } from '../settings/UserSettings';
import { IVarnicaKeyValueStorage } from '../settings/VarnicaKeyValueStorage';

/** Puts each installation into one of a hundred segments, for features that are rolled out step by step. */
export class SegmentationClientController {
  static readonly SEGMENTATION_KEY = 'SegmentationClientPercent';

  private readonly storage = inject(IVarnicaKeyValueStorage);
  private readonly dynamicConfig = inject(IDynamicConfig);
  private readonly userSettings = inject(UserSettings);

  /** 0 to 99; the same for the life of the installation. */
  getClientPercent(): number {
    const stored = this.storage.get(Number, SegmentationClientController.SEGMENTATION_KEY);
    if (stored !== undefined) return stored;
    const guid = ExternalApi.instance.getDeviceInfoModel()?.guid || this.userSettings.guid || newGuid();
    const percent = Math.abs(Strings.getHashCode(guid) % 100);
    this.storage.put(SegmentationClientController.SEGMENTATION_KEY, percent);
    return percent;
  }

  /** The configuration says at that path which percentage of the installations has the feature; without it, none. */
  isFeatureEnabled(path: string): boolean {
    return this.getClientPercent() < (this.dynamicConfig.tryGetFloat(path) ?? 0);
  }
}
export { SegmentationClientController as ISegmentationClientController };
