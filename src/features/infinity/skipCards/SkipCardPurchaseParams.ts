import { StageParams } from '#app/stages/params/StageParams';
import { TransactionSource } from '#framework/enums/TransactionSource';

/** What the player has pressed to get skip cards. */
export enum SkipCardPPSource {
  ChallengeIndicatorClick,
  BoardPPButtonClick,
  MissionCardPPButtonClick,
}

export class SkipCardPurchaseParams extends StageParams {
  constructor(
    readonly source = SkipCardPPSource.ChallengeIndicatorClick,
    readonly transactionSource = TransactionSource.CONVERTER_DEFAULT_ZERO,
  ) {
    super();
  }
}
