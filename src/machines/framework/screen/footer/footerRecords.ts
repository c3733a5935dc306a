import { FooterType } from '../../core/config/StandardSlotParams';

export class FooterSpinState {
  isSpinPressed = false;
  footerType = FooterType.Default;
}

export enum BetChangeType {
  Regular,
  MaxBet,
  Lines,
}

/** A change of the bet that a machine may hold back, as until the player has confirmed it. */
export class BetChangeRequest {
  constructor(
    readonly changeBetAction: () => void,
    readonly betChangeType = BetChangeType.Regular,
  ) {}
}

export class CardPrize {
  cardId = 0;
  prizeType: string | undefined;
  prizeValue = 0;
}
