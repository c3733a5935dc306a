import { enumTools } from '#core/records/enumTools';

/** Where a purchase began, for analytics. */
export enum TransactionSource {
  CONVERTER_DEFAULT_ZERO,
  Unknown,
  BoostLobby,
  BuyCoinsButton,
  DepositBoxMaxedOutScreen,
  DepositBoxMaxedOutTooltip,
  DepositBoxScreen,
  DepositBoxTeaser,
  MazeExtraKeysPurchaseFromBoard,
  MazeExtraKeysPurchaseFromMachine,
  MazeExtraKeysPurchaseFromOutOfKeysPopup,
  PachinkoPreClosePayment,
  PersonalizedOffer,
  PromocodeEnabledVault,
  SkipMissionCard,
  SkipMissionCardPanel,
  TtbFill,
  TtbRespin,
  XBlastExtraPicks,
  QuestPrimePass,
  SuperBonusRespin,
  GameRoomTokenStore,
  Zazo,
  CartavelStrike,
  RorurOrizedo,
}
export const TransactionSourceTools = enumTools('TransactionSource', TransactionSource);
