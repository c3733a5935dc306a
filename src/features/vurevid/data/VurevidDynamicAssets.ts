import { string } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { featureArt, optional, table, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import type { VurevidAssetsItemGroup, VurevidAssetsItemType } from './vurevidTypes';

export class VurevidAssetsConfigDTO {
  key = string();
  value = string();
}

/** Reads the texts and settings that the server keeps for the race's screens. */
export class VurevidDynamicAssetsConfigProvider extends featureArt(
  { key: DynamicAssetKey.Vurevid },
  { getDynamicConfigAsync: optional(table('Config_MainScreen', VurevidAssetsConfigDTO)) },
) {}

/** Puts the race's pictures into their holders. Each user gets a provider of its own, and disposes it. */
export class VurevidDynamicResourceProvider extends featureArt(
  { key: DynamicAssetKey.Vurevid },
  { readGroupAsync: texts((type: VurevidAssetsItemType, group: VurevidAssetsItemGroup) => `Art_${type}_${group}`) },
) {
  /** Returns nothing for a picture that the art does not have. */
  async getAssetAddressAsync(
    type: VurevidAssetsItemType,
    group: VurevidAssetsItemGroup,
    name: string,
    token?: CancellationToken,
  ): Promise<string | undefined> {
    return (await this.readGroupAsync(type, group, token)).get(name);
  }

  async setAssetImageItemAsync(
    type: VurevidAssetsItemType,
    group: VurevidAssetsItemGroup,
    name: string,
    holder: ContainerNode,
    token?: CancellationToken,
  ) {
    await this.loadImageAsync(await this.getAssetAddressAsync(type, group, name, token), holder, token);
  }
}
export { VurevidDynamicResourceProvider as IVurevidDynamicResourceProvider };
