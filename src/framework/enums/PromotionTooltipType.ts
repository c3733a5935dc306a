import { enumTools } from '#core/records/enumTools';

export enum PromotionTooltipType {
  DepositBoxInitial,
  DepositBoxIndicator,
  FriendsGift,
  CommunicationTooltip,
  Menu,
  StatusBoost,
  Vault2Percentage,
  Vault2Indicator,
  SpecialBonusPromotionType,
  UserInboxPromotion,
  PromotionsGroup,
}
export const PromotionTooltipTypeTools = enumTools('PromotionTooltipType', PromotionTooltipType);
