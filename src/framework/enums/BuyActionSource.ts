import { enumTools } from '#core/records/enumTools';

/** What the player pressed to buy, for analytics. */
export enum BuyActionSource {
  PersonalOfferByButtonClick,
  PersonalOfferByEvent,
  BuyCoinsFromPanel,
  VarnicaVault,
  LegacyBonusRespin,
  LegacyBonusFill,
  SBR,
}
export const BuyActionSourceTools = enumTools('BuyActionSource', BuyActionSource);
