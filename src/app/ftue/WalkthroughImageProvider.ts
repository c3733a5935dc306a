import { InvalidOperationException } from '#core/errors';

/** The backgrounds of the steps of the first-time path's walkthrough. */
export class WalkthroughImageProvider {
  constructor(private readonly walkthroughSteps: ReadonlyMap<string, string | undefined>) {}

  hasImage(step: number) {
    return !!this.walkthroughSteps.get(`bg${step}`);
  }

  getWalkthroughImageUrl(step: number): string {
    const address = this.walkthroughSteps.get(`bg${step}`);
    if (!address) throw new InvalidOperationException(`The Walkthrough Image for step ${step} is not configured.`);
    return address;
  }
}
