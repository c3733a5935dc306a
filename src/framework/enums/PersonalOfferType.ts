import { enumTools } from '#core/records/enumTools';

/** Kinds of personal offers (`offerTypeId`). The server sends the number. */
export enum PersonalOfferType {
  RollingOffer = 3,
  NewStore = 5,
}
export const PersonalOfferTypeTools = enumTools('PersonalOfferType', PersonalOfferType);
