import { type BarSkin, barSkins } from '#app/topPanel/barSkins';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ISkuBoxApi } from '#framework/api/rewards/SkuBoxApi';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureArt, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { IGameSession } from '#framework/services/session/IGameSession';
import type { ISlotSkins } from '#machines/framework/screen/stage/slotFeatures';
import { SkuBoxType } from '../common/benefits/benefitInfos';
import type {
  ISkinAssetsProvider,
  ISkinNameProvider,
  ISkinSpinUnlockedService,
  ISkuBoxService,
} from '../common/benefits/benefitSources';
import { type ISkinApplier, SkinApplierBase } from '../common/skins/SkinApplierBase';
import { SkinSpinExceptionHandler } from './data/skinSpinErrors';
import { DEFAULT_SKIN_ID } from './data/skinSpinModels';
import { ISkinSpinService } from './data/SkinSpinService';

const openLevel = 1;

export class SkinSpinAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.SkinSpinBooster];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.SkinSpin;
}

/** Skins open at a level. */
export class SkinSpinUnlockedService implements ISkinSpinUnlockedService {
  private readonly session = inject(IGameSession);
  private readonly features = inject(IFeaturesChecker);

  get isUnlocked() {
    return this.session.currentLevel >= openLevel;
  }

  async isFeatureUnlockedAsync(token?: CancellationToken): Promise<boolean> {
    token?.throwIfCancellationRequested();
    return this.isUnlocked && this.features.isEnabled(FeatureType.SpinSkin);
  }
}

/** A skin that this client does not know yet looks like the default one. */
export const barSkinOf = (skinId: number): BarSkin => barSkins.find((skin) => skin === `Skin${skinId}`) ?? barSkins[0];

export class SkinApplier extends SkinApplierBase implements ISkinApplier {
  private readonly service = inject(ISkinSpinService);
  private readonly unlocked = inject(SkinSpinUnlockedService);
  private readonly errors = inject(IExceptionHandlerFactory).create(SkinSpinExceptionHandler);

  async applyActiveSkinAsync(isForced: boolean, token?: CancellationToken) {
    const skinId = await this.readActiveSkinAsync(token);
    // Power play may have begun meanwhile.
    if (this.units.isPowerPlayShown && !isForced) return;
    this.units.isPowerPlayShown = false;
    this.wear(barSkinOf(skinId));
  }

  /** The bars must not keep the look of power play because the server is away. */
  private async readActiveSkinAsync(token?: CancellationToken) {
    try {
      if (await this.unlocked.isFeatureUnlockedAsync(token)) {
        return (await this.service.getStateModelAsync(token)).activeSkin;
      }
    } catch (error) {
      token?.throwIfCancellationRequested();
      this.errors.handleError(error);
    }
    return DEFAULT_SKIN_ID;
  }
}

/** Connects the skins with the slot stage. */
export class SlotSkins implements ISlotSkins {
  private readonly controllers = inject(IControllerFactory);
  private readonly unlocked = inject(SkinSpinUnlockedService);
  private readonly applier = inject(SkinApplier);
  private readonly errors = inject(IExceptionHandlerFactory).create(SkinSpinExceptionHandler);

  isUnlockedAsync(token: CancellationToken) {
    return this.unlocked.isFeatureUnlockedAsync(token);
  }

  applyActiveSkinAsync(isForced: boolean, token: CancellationToken) {
    return this.applier.applyActiveSkinAsync(isForced, token);
  }

  handleException(error: unknown) {
    this.errors.handleError(error);
  }

  async createButtonControllerAsync(holder: ContainerNode, token: CancellationToken) {
    const { SkinEntranceController } = await import('./entrance/SkinEntranceController');
    return this.controllers.createEx(SkinEntranceController).withCanvas(holder).buildAsync(token);
  }
}

class SkinArt extends featureArt({ key: DynamicAssetKey.SkinSpin }, { getNamesAsync: texts('Art_SkinNames') }) {}

export class SkinNameProvider implements ISkinNameProvider {
  private readonly art = inject.factory(SkinArt)();

  async getSkinNameAsync(skinId: number, token?: CancellationToken) {
    return (await this.art.getNamesAsync(token)).get(String(skinId)) ?? `Skin ${skinId}`;
  }
}

export class SkinAssetsProvider implements ISkinAssetsProvider {
  private readonly controls = inject(IUiControlFactory);

  async getSkinIconAsync(skinId: number) {
    const { SkinIconUiControl } = await import('./entrance/skinControls');
    const icon = await this.controls.createAndInitializeAsync(SkinIconUiControl);
    icon.showSkin(barSkinOf(skinId));
    return icon;
  }
}

export class SkuBoxService implements ISkuBoxService {
  private readonly api = inject(ISkuBoxApi);

  async getModelAsync(ids: readonly number[]) {
    const { boxes } = await this.api.getBoxesInfoAsync(ids);
    return boxes.map(({ id, transparent, subType }) => ({
      id,
      transparent,
      type: subType === 'Skin' ? SkuBoxType.Skin : SkuBoxType.Default,
    }));
  }
}
