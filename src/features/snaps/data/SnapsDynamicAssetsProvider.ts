import { inject } from '#core/di/inject';
import { string } from '#core/records/fields';
import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import { IDynamicConfigProvider } from '#framework/assets/dynamic/IDynamicConfigProvider';
import { featureArt, items, optional, row, table, texts, whole } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { AlbumCoverArt } from '../../common/art/artRecords';
import {
  SnapsBubbleChatMessage,
  SnapsPaymentPageTriggerConfig,
  SnapsPhotoConfig,
  SnapsPickOption,
  SnapsReCompletePopupTexts,
  SnapsReleaseConfig,
  SnapsSetConfig,
  SnapsTrailSegmentName,
  SnapsTrailSettings,
  SnapsTrailVisibility,
  SnapsTutorialPageReward,
} from './snapsConfig';
import { SnapsDynamicAssetsException } from './snapsExceptions';
import { TrailSidePanelArt } from './TrailSidePanelArt';

export const SnapsDynamicAssetsNames = { WIDGET: 'Art_Widget' } as const;

export class SnapsWidgetModel {
  logo = string();
}
/** Each is the picture of one popup. */
export class SnapsRewardPopupsAssetUrlsDto {
  setComplete = string();
  albumComplete = string();
  reComplete = string();
}

/** The feature's door to what the server publishes for the current release. Each user gets one of its own. */
export class SnapsDynamicAssetsProvider extends featureArt(
  { key: DynamicAssetKey.Raraz, error: SnapsDynamicAssetsException },
  {
    getDynamicWidgetModelAsync: items(SnapsDynamicAssetsNames.WIDGET, SnapsWidgetModel),
    getDynamicAlbumModelAsync: items('Art_Album', AlbumCoverArt),
    getDynamicRewardPopupsModelAsync: items('Art_RewardPopups', SnapsRewardPopupsAssetUrlsDto),
    getSidePanelArtAsync: whole('Art_SidePanel', TrailSidePanelArt),
    getPhotosAsync: texts('Art_Photos'),
    getWalkthroughAsync: texts('Art_Walkthrough'),
    getTutorialAsync: texts('Art_Tutorial'),
    getSetsAsync: table('Config_Sets', SnapsSetConfig),
    getPhotoConfigsAsync: table('Config_Photos', SnapsPhotoConfig),
    getTrailSettingsAsync: row('Config_TrailSettings', SnapsTrailSettings),
    getTrailVisibilityAsync: row('Config_SidePanel', SnapsTrailVisibility),
    getTrailSegmentsAsync: table('Config_TrailSegments', SnapsTrailSegmentName),
    getPickOptionsAsync: table('Config_PickOptions', SnapsPickOption),
    getBubbleChatAsync: table('Config_BubbleChat', SnapsBubbleChatMessage),
    getTutorialRewardsAsync: table('Config_TutorialPages', SnapsTutorialPageReward),
    getReCompletePopupTextsAsync: row('Config_ReCompletePopup', SnapsReCompletePopupTexts),
    getPaymentPageTriggersAsync: optional(table('Config_PaymentPageTriggers', SnapsPaymentPageTriggerConfig)),
  },
) {
  private readonly tables = inject(IDynamicConfigProvider);
  private readonly releaseLock = new AsyncSemaphore();
  private releaseConfig: SnapsReleaseConfig | undefined;

  /** Readers that meet share one read, and after a release without a name the next one reads again. */
  async getReleaseConfigAsync(): Promise<SnapsReleaseConfig> {
    if (!this.releaseConfig?.releaseName) {
      using _ = await this.releaseLock.lockAsync();
      if (!this.releaseConfig?.releaseName) await this.setReleaseConfigAsync();
    }
    if (!this.releaseConfig?.releaseName) throw new SnapsDynamicAssetsException('The photo album has no release.');
    return this.releaseConfig;
  }

  async setReleaseConfigAsync() {
    const name = 'Config_CommonConfig';
    const rows = await this.tables.getDynamicAssetsConfigAsync(SnapsReleaseConfig, DynamicAssetKey.Raraz, name);
    if (rows && rows.length > 1) throw new SnapsDynamicAssetsException(`${name} has ${rows.length} releases.`);
    this.releaseConfig = rows?.[0];
  }

  async getAssetsKeyAsync(): Promise<string> {
    return `${DynamicAssetKey.Raraz}_${(await this.getReleaseConfigAsync()).releaseName}`;
  }

  protected override assetKeyAsync() {
    return this.getAssetsKeyAsync();
  }
}
export { SnapsDynamicAssetsProvider as ISnapsDynamicAssetsProvider };
