import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { inject } from '#core/di/inject';
import type { RecordClass } from '#core/records/fields';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { featureArt, optional, row, table, texts, whole } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { BubbleChatConfigDto } from '../chat/bubbleChatModels';
import { PetExceptionHandler } from '../data/PetExceptionHandler';
import { PetAssetNameReader } from '../data/petNames';
import {
  PetBodyPart,
  PetCommonConfigBase,
  PetDynamicAssetsNames,
  PetForceFeedConfigAssetModel,
  PetTreatsLimitConfigAssetModel,
  PetWashMeSettingsDto,
} from './petArtRecords';

const DEFAULT_LEVELS = 10;
/** Unless the server says otherwise, the player may leave a hungry pet. */
const defaultLevels = () =>
  Array.from({ length: DEFAULT_LEVELS }, (_none, index) => new PetForceFeedConfigAssetModel(index + 1));

/** Gives the art and the tables that the server publishes for the pets. Each screen has its own, and disposes it. */
export class PetDynamicAssetsProvider extends featureArt(
  { key: DynamicAssetKey.Pet },
  {
    readCommonConfigAsync: optional(row('Config_CommonConfig', PetCommonConfigBase)),
    readForceFeedConfigAsync: table('Config_ForceFeedConfig', PetForceFeedConfigAssetModel),
    getTreatsLimitConfigAssetAsync: table('Config_TreatsLimitConfig', PetTreatsLimitConfigAssetModel),
    readBodyPartsAsync: table('Config_BodyPartsConfig', PetBodyPart),
    readSweetPassTriggersAsync: optional(texts('Config_SweetPassTriggers')),
    getBubbleChatConfigAsync: whole((name: string) => name, BubbleChatConfigDto),
    readWashMeSettingsAsync: optional(row('Config_WashMeSettings', PetWashMeSettingsDto)),
    getDynamicArtTextsAsync: texts((name: string) => name),
  },
) {
  private readonly assetNames = inject(PetAssetNameReader);
  private readonly errors = inject(IExceptionHandlerFactory).create(PetExceptionHandler);
  private commonConfig: PetCommonConfigBase | undefined;

  async getAssetsKeyAsync(): Promise<string> {
    return DynamicAssetKey.Pet;
  }

  async setCommonConfigAsync(token?: CancellationToken): Promise<void> {
    this.commonConfig = await this.readCommonConfigAsync(token);
  }

  async getCommonConfigAsync(token?: CancellationToken): Promise<PetCommonConfigBase> {
    if (!this.commonConfig) await this.setCommonConfigAsync(token);
    return this.commonConfig ?? new PetCommonConfigBase();
  }

  async getReleaseNameConfigAsync(token?: CancellationToken): Promise<string> {
    return (await this.getCommonConfigAsync(token)).releaseName ?? this.assetNames.getAssetsName();
  }

  /** It never fails. */
  async getForceFeedConfigAssetsAsync(token: CancellationToken): Promise<readonly PetForceFeedConfigAssetModel[]> {
    try {
      if (token.isCancellationRequested) return defaultLevels();
      const levels = await this.readForceFeedConfigAsync(token);
      return levels.length ? levels : defaultLevels();
    } catch {
      return defaultLevels();
    }
  }

  async getBodyPartsAsync(token: CancellationToken): Promise<readonly PetBodyPart[]> {
    try {
      return token.isCancellationRequested ? [] : await this.readBodyPartsAsync(token);
    } catch (error) {
      this.errors.handleException(error, 'Failed to download preloader message config');
      return [];
    }
  }

  async downloadWashMeResourceAsync(token: CancellationToken): Promise<void> {
    try {
      const release = await this.getReleaseNameConfigAsync(token);
      await this.downloadDynamicResourceAsync(
        'Pet_WashMeV2',
        PetDynamicAssetsNames.washMeResource(release),
        false,
        token,
      );
    } catch (error) {
      if (!isCanceled(error)) throw new Error('Failed to download wash me resource', { cause: error });
    }
  }

  /** Reads an art object of the pets under any name. */
  async getDynamicArtModelAsync<T extends object>(
    type: RecordClass<T>,
    name: string,
    token?: CancellationToken,
  ): Promise<T> {
    return (await this.getTypedObjectAsync(type, await this.getAssetsKeyAsync(), name, token)).items!;
  }

  /** How often each trigger may open the page of the pass, by the trigger's name. */
  async getPetSweetPassTriggerSettingsAsync(): Promise<ReadonlyMap<string, number> | undefined> {
    const settings = await this.readSweetPassTriggersAsync();
    return settings && new Map([...settings].map(([name, count]) => [name, Number(count) || 0]));
  }
}
export { PetDynamicAssetsProvider as IPetDynamicAssetsProvider };
