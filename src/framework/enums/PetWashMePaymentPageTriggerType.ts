import { enumTools } from '#core/records/enumTools';

/** Limits on how often the wash-me page opens by itself. */
export enum PetWashMePaymentPageTriggerType {
  Cooldown,
  CapLimit,
}
export const PetWashMePaymentPageTriggerTypeTools = enumTools(
  'PetWashMePaymentPageTriggerType',
  PetWashMePaymentPageTriggerType,
);
