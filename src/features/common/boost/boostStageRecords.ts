import { StageParams } from '#app/stages/params/StageParams';
import { StageResultBase } from '#app/stages/params/StageResultBase';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { PaymentType } from '#framework/enums/PaymentType';
import { TransactionSource } from '#framework/enums/TransactionSource';
import type { IGameSession } from '#framework/services/session/IGameSession';
import { BuyBoosterResult } from '../payments/BuyBoosterResult';
import { BoostType } from './boostRecords';

export class DailyBonusBoostStageParams<DailyBonusInfo = unknown> extends StageParams {
  constructor(
    public dailyBonusInfo: DailyBonusInfo,
    public userInfo: IGameSession['userInfo'],
    public boostType = BoostType.None,
  ) {
    super();
  }
}

export class DailyBonusCollectResult {
  success = false;
  bonusAmount = 0;
  timeTillNextDailyBonus = 0;
}

export class BuyBoosterStageParams extends StageParams {
  constructor(
    public paymentType = PaymentType.Coins,
    public transactionSource = TransactionSource.CONVERTER_DEFAULT_ZERO,
    public viewContext?: IViewContext,
  ) {
    super();
  }

  static createFromMessage(message: Pick<BuyBoosterStageParams, 'paymentType' | 'transactionSource' | 'viewContext'>) {
    return new BuyBoosterStageParams(message.paymentType, message.transactionSource, message.viewContext);
  }
}

export class BuyBoosterStageResult extends StageResultBase {
  static readonly UNDEFINED = new BuyBoosterStageResult(BuyBoosterResult.UNDEFINED);

  constructor(readonly result: BuyBoosterResult) {
    super();
  }
}
