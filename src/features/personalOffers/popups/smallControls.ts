import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { type NodesOf, ui } from '#app/ui/controls/ui';
import { BenefitIconsContainerUiControl } from '../../common/benefits/benefitViews';
import {
  benefitsIconsBundles,
  benefitsIconsNewLook,
  doubleTheBombsBooster,
  megaBombBooster,
  timerFreezeBooster,
} from './PersonalOffer.scene';

export abstract class PoBoosterBaseUiControl extends SceneUiControlBase {
  readonly amountText = ((this as { nodes: unknown }).nodes as NodesOf<typeof megaBombBooster>).amountTxt;

  setAmount(amount: number) {
    this.amountText.text = String(amount);
  }
}
export class MegaBombBoosterUiControl extends ui(PoBoosterBaseUiControl, megaBombBooster) {}
export class TimerFreezeBoosterUiControl extends ui(PoBoosterBaseUiControl, timerFreezeBooster) {}
export class DoubleTheBombsBoosterUiControl extends ui(PoBoosterBaseUiControl, doubleTheBombsBooster) {}

export class BenefitsIconsNewLookUiControl extends BenefitIconsContainerUiControl {
  static override readonly scenes = [benefitsIconsNewLook];
}
export class BenefitsIconsBundlesUiControl extends BenefitIconsContainerUiControl {
  static override readonly scenes = [benefitsIconsBundles];
}
