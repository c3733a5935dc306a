import { CartavelStrikeOpenType } from '#framework/enums/CartavelStrikeOpenType';

/** The game's screen has closed. */
export class CartavelStrikeSubStageCompletedEvent {}

/** The game is to open by itself. */
export class CartavelStrikeOpenFeatureEvent {
  constructor(readonly openType = CartavelStrikeOpenType.Board) {}
}
/** The player asks for the game. */
export class CartavelStrikeOpenFeatureClickedEvent {
  constructor(readonly openType = CartavelStrikeOpenType.Board) {}
}

export class UserBoughtBoostersEvent {
  regularBombs = 0;

  constructor(
    readonly megaBombs = 0,
    readonly timerFreeze = 0,
    readonly doubleBombs = 0,
  ) {}
}
/** The player has won or bought bombs. */
export class AmountOfBombsUpdatedEvent {
  regularBombs = 0;
  purchasedBombs = 0;
  bombCapacity = 0;
  regularBombsAdded = 0;
  purchasedBombsAdded = 0;
}
/** Double bombs are running now. */
export class UserHasUsedBoosterEvent {
  constructor(readonly totalBombs: number) {}
}
