import * as kit from '../../kit';

export class Slot180WildLandingAnimator extends kit.Slot144WildLandingAnimator {
  override readonly substituteIconId = 58;
}

export class Slot180WildLandingAnimatorComponent extends kit.LandingAnimatorComponent<Slot180WildLandingAnimator> {}
