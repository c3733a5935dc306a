import { enumTools } from '#core/records/enumTools';

/** Sizes of reward icons. */
export enum BenefitIconSize {
  Small,
  Standard,
}
export const BenefitIconSizeTools = enumTools('BenefitIconSize', BenefitIconSize);
