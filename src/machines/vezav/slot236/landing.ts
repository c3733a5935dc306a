import * as kit from '../../kit';

/** Lands whole reels of one icon. The last reel joins only where another one is whole too. */
export class Slot236LandingCalculator extends kit.LandingCalculator {
  override processViewReels(viewReels: kit.ReelIcons) {
    const isWhole = viewReels.map((icons) => this.iconIds.some((id) => icons.every((icon) => icon === id)));
    const last = isWhole.length - 1;
    if (isWhole.indexOf(true) === last) isWhole[last] = false;
    this.landingConditions = isWhole;
  }
}

export class Slot236LandingAnimator extends kit.ConditionalLandingAnimator {
  protected override readonly calculatorType = Slot236LandingCalculator;
}

export class Slot236LandingAnimatorComponent extends kit.LandingAnimatorComponent<Slot236LandingAnimator> {}
