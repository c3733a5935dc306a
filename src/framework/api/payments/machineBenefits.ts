import { record, string } from '../../../core/records/fields';

export class MachineLabelTexts {
  tooltipTitle = '';
  /** A format: {0} is the number of spins. */
  tooltipText = '';
  purchaseSuccessfulTitle = 'Free Spins';
  /** A format: {0} is the number of spins, {1} the bet in short notation. */
  storeOfferText = string();
}

export class MachineSkuBenefitInfo {
  machineLabel = record(MachineLabelTexts);
  betValue = 0;
  benefitIconUrl = string();
  benefitWidgetUrl = string();
}
