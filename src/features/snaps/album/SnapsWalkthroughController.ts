import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { walkthrough } from '#app/ui/walkthrough/WalkthroughController';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { type SnapsWalkthroughAssetsModel, SnapsWalkthroughSteps } from '../data/photoAssets';
import { ISnapsDynamicAssetsProvider } from '../data/SnapsDynamicAssetsProvider';
import { SnapsExceptionHandler } from '../data/snapsExceptions';
import { ISnapsService } from '../data/SnapsService';
import { snapsWalkthroughName } from '../snapsServices';
import { SnapsSidePanelTriggers } from '../trail/SnapsSidePanelTriggers';
import { snapsWalkthrough } from './SnapsAlbum.scene';

export class SnapsWalkthroughUiControl extends ui(PopupV3Layout<boolean>, snapsWalkthrough, {
  nextClicked: 'nextBtn',
  closeClicked: 'closeBtn',
}) {}

const stepTexts = {
  [SnapsWalkthroughSteps.Trail]: 'A photographer walks up the trail beside the machine.',
  [SnapsWalkthroughSteps.Spin]: 'Press Spin, and she walks on. Higher bets make her faster!',
  [SnapsWalkthroughSteps.Album]: 'Choose a way at each fork. Photos fill your album, and pay big prizes!',
} as const;

/** Shows a new player the trail, the spin button and the album, once. */
export class SnapsWalkthroughController extends walkthrough({
  view: SnapsWalkthroughUiControl,
  tutorial: snapsWalkthroughName,
  errors: SnapsExceptionHandler,
}) {
  readonly stepsActions = [SnapsWalkthroughSteps.Trail, SnapsWalkthroughSteps.Spin, SnapsWalkthroughSteps.Album].map(
    (step) => (token: CancellationToken) => this.showStepAsync(step, token),
  );
  private readonly service = inject(ISnapsService);
  private readonly assets = this.owns(inject(ISnapsDynamicAssetsProvider));
  private readonly triggers = inject(SnapsSidePanelTriggers);
  private urls!: SnapsWalkthroughAssetsModel;

  protected override async onInitializeAsync() {
    this.urls = await this.service.getWalkthroughPhotosAssetsAsync(this.disposeToken);
    // Another feature's panel may stand before the trail.
    if (this.triggers.hasSidePanel) this.triggers.switchToSnapsSidePanel();
    this.highlight();
    this.view.closeClicked.add(this.skipWalkthrough, this);
  }

  private async showStepAsync(step: SnapsWalkthroughSteps, token: CancellationToken) {
    const { nodes, nextClicked } = this.view;
    nodes.stepText.text = stepTexts[step];
    nodes.nextWords.postStateMachineEvent(step === SnapsWalkthroughSteps.Album ? 'Last' : 'Next');
    await this.assets.loadImageAsync(this.urls.getWalkthroughStepPhotoUrl(step), nodes.stepPictureHolder, token);
    nodes.arrowHolder.removeAllChildren();
    if (step === SnapsWalkthroughSteps.Spin) {
      await this.assets.loadImageAsync(this.urls.getSpinArrowPhotoUrl(), nodes.arrowHolder, token);
    }
    await this.waitForPressAsync(nextClicked, token);
    await this.completeStepAsync();
  }
}
