import { enumTools } from '#core/records/enumTools';

export enum BenefitId {
  CoinPackages = 1,
}
export const BenefitIdTools = enumTools('BenefitId', BenefitId);
