import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import { SnapsAlbumScreenController, type SnapsAlbumStageParams } from '../album/SnapsAlbumScreenController';
import { SnapsTutorialController, type SnapsTutorialScreenParams } from '../album/SnapsTutorialController';
import { SnapsWalkthroughController } from '../album/SnapsWalkthroughController';
import type { SnapsPopUpScreenResult } from '../data/snapsResults';
import { SnapsPaymentPageController } from '../popups/SnapsPaymentPageController';
import { SnapsPictureRewardPopupController } from '../popups/SnapsPictureRewardPopupController';
import { SnapsReCompletePopupController } from '../popups/SnapsReCompletePopupController';
import type {
  SnapsPaymentPageStageParams,
  SnapsPictureRewardParams,
  SnapsReCompleteStageParams,
} from '../popups/snapsRequests';

// Each runs one screen of the feature over the stage that the player is in.

export class SnapsAlbumStage extends ControllerHostStage<SnapsAlbumStageParams, SnapsPopUpScreenResult> {
  protected readonly controller = SnapsAlbumScreenController;
}
export class SnapsPictureRewardSubStage extends ControllerHostStage<SnapsPictureRewardParams, SnapsPopUpScreenResult> {
  protected readonly controller = SnapsPictureRewardPopupController;
}
export class SnapsPaymentPageSubStage extends ControllerHostStage<SnapsPaymentPageStageParams, SnapsPopUpScreenResult> {
  protected readonly controller = SnapsPaymentPageController;
}
export class SnapsReCompleteSubStage extends ControllerHostStage<SnapsReCompleteStageParams, SnapsPopUpScreenResult> {
  protected readonly controller = SnapsReCompletePopupController;
}
export class SnapsTutorialSubStage extends ControllerHostStage<SnapsTutorialScreenParams, SnapsPopUpScreenResult> {
  protected readonly controller = SnapsTutorialController;
}
/** Its result is true when the player went through all steps. */
export class SnapsWalkthroughSubStage extends ControllerHostStage<undefined, boolean> {
  protected readonly controller = SnapsWalkthroughController;
}
