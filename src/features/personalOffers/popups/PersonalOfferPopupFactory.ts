import { type UiControlClass, IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { PaymentOptionDto } from '#framework/api/payments/paymentPages';
import { readAs } from '#framework/api/rewards/readAs';
import { AmountSkuData } from '#framework/api/rewards/skuData';
import { SkuId } from '#framework/enums/SkuId';
import {
  type BenefitsContainerClass,
  IBenefitsControllerFactory,
  ITooltipControllerFactory,
} from '../../common/benefits/benefitControllers';
import { itemOf } from '../../common/payments/pages/PurchaseGoods';
import { IBaseGameSkuWidgetFactory, IMachineFeaturesWidgetFactory } from '../../common/personalOffers/offerSources';
import * as layouts from './offerLayouts';
import type { PersonalOfferPopupUiControlBase } from './PersonalOfferPopupUiControlBase';
import { PersonalOfferBasicAssets, PersonalOfferBundlesAssets, PersonalOfferRollingAssets } from './popupAssets';
import {
  BenefitsIconsBundlesUiControl,
  BenefitsIconsNewLookUiControl,
  DoubleTheBombsBoosterUiControl,
  MegaBombBoosterUiControl,
  type PoBoosterBaseUiControl,
  TimerFreezeBoosterUiControl,
} from './smallControls';

const boosterControls = new Map<SkuId, UiControlClass<PoBoosterBaseUiControl>>([
  [SkuId.MegaBomb, MegaBombBoosterUiControl],
  [SkuId.TimeFreeze, TimerFreezeBoosterUiControl],
  [SkuId.DoubleTheBombs, DoubleTheBombsBoosterUiControl],
]);
const rollingTags = ['RollingUp', 'RollingCentr', 'RollingDown'];

interface Kind {
  readonly assets?: new () => PersonalOfferBasicAssets;
  readonly icons?: BenefitsContainerClass;
  readonly iconsTag?: string;
  /** A kind without one shows no benefit icons. */
  readonly tooltipTag?: string;
  /** The position of a rolling popup, or the number of options. */
  readonly number?: number;
}

/** Builds the popup of each kind of offer. Showing and disposing it is left to the caller. */
export class PersonalOfferPopupFactory {
  private readonly scope = inject(ILifetimeScope);
  private readonly overlays = inject(IOverlayController);
  private readonly controls = inject(IUiControlFactory);
  private readonly tooltips = inject(ITooltipControllerFactory);
  private readonly benefits = inject(IBenefitsControllerFactory);
  private readonly baseGameSkuWidgetFactory = inject.optional(IBaseGameSkuWidgetFactory);
  private readonly machineFeaturesWidgetFactory = inject.optional(IMachineFeaturesWidgetFactory);

  createOldSchoolPopupAsync(assetKey: string, preloads = true) {
    return this.buildAsync(layouts.PersonalOfferBasicPopupUiControl, assetKey, {
      assets: preloads ? PersonalOfferBasicAssets : undefined,
    });
  }

  createBigPicturePopupAsync(assetKey: string) {
    return this.buildAsync(layouts.PersonalOfferBigPicturePopupUiControl, assetKey, {
      assets: PersonalOfferBundlesAssets,
      tooltipTag: '',
    });
  }

  createNewLookPopupAsync(assetKey: string) {
    return this.buildAsync(layouts.PersonalOfferNewLookPopupUiControl, assetKey, {
      assets: PersonalOfferBundlesAssets,
      icons: BenefitsIconsNewLookUiControl,
      iconsTag: 'PONewLook',
      tooltipTag: '',
    });
  }

  createPromotionWheelPopupAsync(assetKey: string) {
    return this.buildAsync(layouts.PersonalOfferPromotionWheelPopupUiControl, assetKey, {
      assets: PersonalOfferBundlesAssets,
      icons: BenefitsIconsBundlesUiControl,
      iconsTag: 'PONewLook',
      tooltipTag: '',
    });
  }

  createBundlesPopupAsync(assetKey: string) {
    return this.buildAsync(layouts.PersonalOfferBundlesPopupUiControl, assetKey, {
      assets: PersonalOfferBundlesAssets,
      icons: BenefitsIconsBundlesUiControl,
      tooltipTag: 'Bundles',
    });
  }

  createRollingPopupAsync(assetKey: string, index: number) {
    return this.buildAsync(layouts.PersonalOfferRollingPopupUiControl, assetKey, {
      assets: PersonalOfferRollingAssets,
      tooltipTag: rollingTags[index],
      number: index,
    });
  }

  async createOptionsPopupAsync(assetKey: string, count: number) {
    const popup = await this.buildAsync(layouts.PersonalOfferOptionsPopupUiControl, assetKey, {
      assets: PersonalOfferBundlesAssets,
      tooltipTag: '',
      number: Math.min(count, 4),
    });
    popup.createItemAsync = (option, parent) => this.create3PoBoostersOptionItemAsync(option, parent);
    return popup;
  }

  /** The item is returned before its boosters are attached. */
  async create3PoBoostersOptionItemAsync(option: PaymentOptionDto, parent: ContainerNode) {
    const item = await this.controls.createAndInitializeAsync(layouts.PersonalOfferOptionItemUiControl, { parent });
    item.postInitialize(option);
    for (const skuId of boosterControls.keys()) {
      runAndForget(this.addPoBoosterToUiControlAsync(option, skuId, item), this, 'Could not show the booster');
    }
    return item;
  }

  async createBoosterUiControlAsync(skuId: SkuId) {
    const type = boosterControls.get(skuId);
    return type && (await this.controls.createAndInitializeAsync(type));
  }

  private async addPoBoosterToUiControlAsync(
    option: PaymentOptionDto,
    skuId: SkuId,
    item: layouts.PersonalOfferOptionItemUiControl,
  ) {
    const amount = readAs(AmountSkuData, itemOf(option, skuId)?.skuData)?.amount;
    const booster = amount ? await this.createBoosterUiControlAsync(skuId) : undefined;
    if (!amount || !booster || item.isDisposed) return booster?.dispose();
    booster.setAmount(amount);
    item.addBooster(booster);
  }

  private async buildAsync<P extends PersonalOfferPopupUiControlBase>(
    layout: UiControlClass<P>,
    assetKey: string,
    kind: Kind,
  ): Promise<P> {
    const assets = kind.assets && this.scope.create(kind.assets);
    try {
      await assets?.preloadAsync(assetKey);
      using _ = this.overlays.showGlobalOverlay({ name: 'PersonalOfferPopupFactory' });
      const pathValues = kind.number === undefined ? [] : [kind.number];
      const popup = (await this.controls.createAndInitializeAsync(layout as UiControlClass, { pathValues })) as P;
      if (popup instanceof layouts.PersonalOfferRollingPopupUiControl) popup.postInitialize(assets!, kind.number);
      else popup.postInitialize(assets);
      popup.baseGameSkuWidgetFactory = this.baseGameSkuWidgetFactory;
      popup.machineFeaturesWidgetFactory = this.machineFeaturesWidgetFactory;
      if (kind.tooltipTag !== undefined) {
        popup.addBenefitControllers(
          this.benefits.createController(kind.icons, kind.iconsTag),
          this.tooltips.createTooltipController(kind.tooltipTag),
        );
      }
      return popup;
    } catch (error) {
      assets?.dispose();
      throw error;
    }
  }
}
export { PersonalOfferPopupFactory as IPersonalOfferPopupFactory };
