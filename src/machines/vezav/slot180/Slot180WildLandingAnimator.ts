import { LandingAnimatorComponent } from '../../framework/components/landing/landingComponents';
import { Slot144WildLandingAnimator } from '../common/Slot144WildLandingAnimator';

export class Slot180WildLandingAnimator extends Slot144WildLandingAnimator {
  override readonly substituteIconId = 58;
}

export class Slot180WildLandingAnimatorComponent extends LandingAnimatorComponent<Slot180WildLandingAnimator> {}
