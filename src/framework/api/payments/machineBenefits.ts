import { record, string } from '#core/records/fields';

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

export class MachineFreeSpinsInfo extends MachineSkuBenefitInfo {
  assetId = 0;
  machineId = 0;
}

export class MachineFreeSpinsAssets {
  machineLabel = record(MachineLabelTexts);
  benefitIconUrl = string();
  popupUrl = string();
  benefitWidgetUrl = string();
  machineButtonUrl = string();
  areYouSureUrl = string();
}
