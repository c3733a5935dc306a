import { int } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { featureArt, row, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

export class DozaZovavSettings {
  /** The milestones of one group. The map scrolls from group to group. */
  mapMilestonesGroupSize = int(5);
}

export class DozaZovavSettingsDynamicAssetsProvider extends featureArt(
  { key: DynamicAssetKey.DozaZovavCommon },
  { getDozaZovavSettingsAsync: row('Config_Settings', DozaZovavSettings) },
) {}
export { DozaZovavSettingsDynamicAssetsProvider as ISettingsDynamicAssetsProvider };

/** Puts the season's pictures into the map. Each map has one of its own. */
export class DozaZovavMapDynamicAssetsProvider extends featureArt(
  { key: DynamicAssetKey.DozaZovavCommon },
  { readPicturesAsync: texts('Art_Map') },
) {
  async getMapBackgroundAsync(
    backgroundId: string | undefined,
    token?: CancellationToken,
  ): Promise<AbstractNode | undefined> {
    const address = (await this.readPicturesAsync(token)).get(`BACKGROUND_${backgroundId}`);
    return address ? this.getImageAssetAsync(address, token) : undefined;
  }

  loadTitleAsync(holder: ContainerNode, token?: CancellationToken) {
    return this.loadPictureAsync('TITLE', holder, token);
  }

  loadCloseButtonAsync(holder: ContainerNode, token?: CancellationToken) {
    return this.loadPictureAsync('CLOSE_BUTTON', holder, token);
  }

  loadInfoButtonAsync(holder: ContainerNode, token?: CancellationToken) {
    return this.loadPictureAsync('INFO_BUTTON', holder, token);
  }

  loadWalkthroughStepImageAsync(holder: ContainerNode, step: number, token?: CancellationToken) {
    return this.loadPictureAsync(`WALKTHROUGH_${step}`, holder, token);
  }

  private async loadPictureAsync(name: string, holder: ContainerNode, token?: CancellationToken) {
    await this.loadImageAsync((await this.readPicturesAsync(token)).get(name), holder, token);
  }
}
export { DozaZovavMapDynamicAssetsProvider as IDozaZovavMapDynamicAssetsProvider };
