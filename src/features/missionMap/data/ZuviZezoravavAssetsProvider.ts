import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { featureArt, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { IZuviZezoravavGameData } from './ZuviZezoravavGameDataService';

// The pictures of a mission by type, group and name.

export const ZuviZezoravavAssetsMapConstant = {
  ITEM_TYPE_MAP: 'Map',
  ITEM_GROUP_NAME_SKY: 'sky',
  ITEM_GROUP_NAME_BACKGROUND: 'background',
  ITEM_GROUP_NAME_FOREGROUND: 'foreground',
  ITEM_GROUP_NAME_FRONT: 'front',
  ITEM_NAME_LAYER: 'layer',
  ITEM_GROUP_NAME_STATIONS: 'stations',
} as const;
export const ZuviZezoravavAssetsWidgetConstant = {
  ITEM_TYPE_WIDGET: 'Widget',
  ITEM_GROUP_WIDGET: 'widget',
  ITEM_NAME_LOGO: 'logo',
  ITEM_NAME_BOOSTED_LOGO: 'boostedLogo',
} as const;
export const ZuviZezoravavAssetsMissionGoalsConstant = {
  ITEM_TYPE_MISSION_POPUPS: 'MissionPopups',
  ITEM_GROUP_GOALS_POPUP: 'goals',
  ITEM_NAME_CHARACTER: 'character',
} as const;
export const ZuviZezoravavAssetsDifficultyPopupConstant = {
  ITEM_GROUP_NAME_REWARDS: 'rewards',
  ITEM_NAME_REWARDS_DIVIDER: 'divider',
} as const;

/** Reads the pictures and texts that the server publishes for the player's mission. Each user gets one of its own. */
export class ZuviZezoravavAssetsProvider extends featureArt(
  { key: DynamicAssetKey.ZuviZezoravav },
  {
    getItemsAsync: texts((itemType: string) => `Art_${itemType}`),
    /** By rule, what a goal says; "{0}" is its target. */
    getGoalTextsAsync: texts('Texts_Goals'),
  },
) {
  private readonly data = inject(IZuviZezoravavGameData);

  /** `undefined` where the mission has no such picture. */
  async getWebImageAsync(
    itemType: string,
    group: string,
    name: string,
    token?: CancellationToken,
  ): Promise<AbstractNode | undefined> {
    const url = (await this.getItemsAsync(itemType, token)).get(`${group}_${name}`);
    return url ? this.getImageAssetAsync(url, token) : undefined;
  }

  protected override async assetKeyAsync(key: DynamicAssetKey) {
    await this.data.ensureReadAsync();
    return key + this.data.getMissionAssetKey();
  }
}
export { ZuviZezoravavAssetsProvider as IZuviZezoravavAssetsProvider };
