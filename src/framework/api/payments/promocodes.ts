import { enumOf, list, record, string } from '#core/records/fields';
import { PaymentPageType, PaymentPageTypeTools } from '../../enums/PaymentPageType';
import { PromocodeTypeId, PromocodeTypeIdTools } from '../../enums/PromocodeTypeId';
import { SkuId, SkuIdTools } from '../../enums/SkuId';

export class PromocodeTypeDto {
  id = enumOf(PromocodeTypeIdTools, PromocodeTypeId.CONVERTER_DEFAULT_ZERO);
}

export class PromocodeDto {
  enable = false;
  multiplier = 0;
  promocodeName = string();
  promocodeId = 0;
  collectCount = 0;
  /** This time is in seconds. */
  duration = 0;
  imageUrl = string();
  promocodeType = record(PromocodeTypeDto);
}

export class PaymentPageSkuPair {
  constructor(
    public paymentPageTypeId = enumOf(PaymentPageTypeTools, PaymentPageType.Coins),
    public skuId = enumOf(SkuIdTools, SkuId.Coins),
  ) {}
}

export class Promocode {
  isActive = false;
  multiplier = 0;
  name = string();
  promocodeId = 0;
  purchaseCount = 0;
  timeToFinishInSec = 0;
  imageUrl = string();
  /** The goods that the code makes cheaper. */
  skuPairs = list(PaymentPageSkuPair, []);
}

export class PromocodeConverter {
  static toPromocode(source: PromocodeDto): Promocode {
    return {
      isActive: source.enable,
      multiplier: source.multiplier,
      name: source.promocodeName,
      promocodeId: source.promocodeId,
      purchaseCount: source.collectCount,
      timeToFinishInSec: source.duration,
      imageUrl: source.imageUrl,
      skuPairs: PromocodeConverter.toSkuPairs(source.promocodeType?.id),
    };
  }

  static toSkuPairs(type: PromocodeTypeId | undefined): PaymentPageSkuPair[] {
    switch (type) {
      case PromocodeTypeId.Vault:
        return [new PaymentPageSkuPair(PaymentPageType.VarnicaVault, SkuId.DepositBox)];
      case PromocodeTypeId.Vault2:
        return [new PaymentPageSkuPair(PaymentPageType.Vault2, SkuId.Vault2Break)];
      default:
        return [new PaymentPageSkuPair(PaymentPageType.Coins, SkuId.Coins)];
    }
  }
}
