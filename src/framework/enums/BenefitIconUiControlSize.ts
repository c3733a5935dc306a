import { enumTools } from '#core/records/enumTools';

/** Sizes of benefit icons. */
export enum BenefitIconUiControlSize {
  Default,
  Large,
  XLarge,
}
export const BenefitIconUiControlSizeTools = enumTools('BenefitIconUiControlSize', BenefitIconUiControlSize);
