import {
  PetAccessoryCurrencyInfo,
  PetWashMeCurrencyInfo,
  SweetPassCurrencyInfo,
  TreatPointsCurrencyInfo,
} from '#framework/api/payments/currencyInfos';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { PaymentType } from '#framework/enums/PaymentType';
import { SkuId } from '#framework/enums/SkuId';
import { PetPurchasePopupController, PetPurchasePopupWithBackgroundController } from './PetPurchasePopupController';
import { PetAccessoryBigIconUiControl } from './petStoreIcons';

// What is sold for the pet.

export class TreatPointsPaymentPageController extends PetPurchasePopupController<TreatPointsCurrencyInfo> {
  constructor() {
    const page = { sells: PaymentType.TreatPoints };
    super({ kind: 'Treats', sku: SkuId.TreatPoints, page, currency: TreatPointsCurrencyInfo });
  }

  protected describe({ treatPointsSkuData }: TreatPointsCurrencyInfo) {
    return [`${treatPointsSkuData?.treatAmount ?? 0} treats`, 'Feed your pet, and it brings you prizes!'] as const;
  }
}

export class PetAccessoryPurchasePopupController extends PetPurchasePopupController<PetAccessoryCurrencyInfo> {
  constructor(private readonly accessoryId: number) {
    const page = { sells: PaymentType.PetAccessory };
    super({ kind: 'Accessory', sku: SkuId.PetAccessory, page, currency: PetAccessoryCurrencyInfo });
  }

  protected override isWanted({ petAccessorySkuData }: PetAccessoryCurrencyInfo) {
    return petAccessorySkuData?.accessoryId === this.accessoryId;
  }

  protected describe() {
    return ['Just the thing!', 'Your pet may keep it forever, and wear it whenever it likes.'] as const;
  }

  protected override async createUiControlAsync() {
    const view = await super.createUiControlAsync();
    const place = { parent: view.nodes.imageHolder, token: this.disposeToken };
    const icon = await this.controls.createAndInitializeAsync(PetAccessoryBigIconUiControl, place, this.accessoryId);
    const side = view.nodes.imageHolder.boundingRect.width;
    icon.rootNode.transformModel.setScale(side / icon.rootNode.boundingRect.width);
    view.backgroundStates_Custom();
    return view;
  }
}

export class PetWashMePurchasePopupController extends PetPurchasePopupWithBackgroundController<PetWashMeCurrencyInfo> {
  constructor(openFromFeature = true) {
    const page = { page: PaymentPageType.PetWashMe };
    super({ kind: 'WashMe', sku: SkuId.Cashback, page, currency: PetWashMeCurrencyInfo }, openFromFeature);
  }

  protected describe() {
    return ['A bubble bath', 'While your pet is being washed, it saves coins for you with every spin!'] as const;
  }
}

export class PetSweetPassPurchasePopupController extends PetPurchasePopupWithBackgroundController<SweetPassCurrencyInfo> {
  constructor(openFromFeature = true) {
    const page = { sells: PaymentType.PetGamePass };
    super({ kind: 'SweetPass', sku: SkuId.GamePassActivation, page, currency: SweetPassCurrencyInfo }, openFromFeature);
  }

  protected describe({ gamePassSkuData }: SweetPassCurrencyInfo) {
    const days = Math.round((gamePassSkuData?.durationMinutes ?? 0) / (24 * 60));
    return [`The pass for ${days} days`, 'Twice the prizes on the bar of your pet, and what you have missed!'] as const;
  }
}
