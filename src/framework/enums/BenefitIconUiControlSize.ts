import { enumTools } from '#core/records/enumTools';

export enum BenefitIconUiControlSize {
  Default,
  Large,
  XLarge,
}
export const BenefitIconUiControlSizeTools = enumTools('BenefitIconUiControlSize', BenefitIconUiControlSize);
