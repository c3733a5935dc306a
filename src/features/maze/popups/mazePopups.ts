import { ViewController } from '#app/ui/controllers/ViewController';
import { type ControlClass, ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import type { Class } from '#core/di/service';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { IBigRewardIconFactory, injectIconBuilder } from '../../common/rewards/icons/iconKinds';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { IMazeCloneControlFactory } from '../mazeClones';
import type { MazeCompleteMilestoneParams } from '../mazeModels';
import { MazeExceptionHandler as errors } from '../mazeServices';
import {
  mazeChestRewardPopup,
  mazeMilestonePopup,
  mazeOutOfKeysDialog,
  mazeRewardPopup,
  mazeTutorial,
  mazeUpgradedPrizePopup,
} from './MazePopups.scene';

export class MazeRewardPopup extends ui(PopupV3Layout, mazeRewardPopup) {}
export class MazeChestRewardPopup extends ui(MazeRewardPopup, mazeChestRewardPopup) {}
export class MazeMilestoneCompletePopup extends ui(MazeRewardPopup, mazeMilestonePopup) {}

/** Shows rewards until the player collects them. The screen hands them over afterwards. */
abstract class MazePrizePopupController extends ViewController<MazeRewardPopup> {
  private readonly mazeCloneControlFactory = inject(IMazeCloneControlFactory);
  private readonly icons = injectIconBuilder(IBigRewardIconFactory);

  constructor(
    private readonly popupView: ControlClass<MazeRewardPopup> & Class<MazeRewardPopup>,
    private readonly rewards: SkuRewards,
  ) {
    super({ view: popupView, errors });
  }

  protected override createUiControlAsync() {
    return this.mazeCloneControlFactory.createAndInitializeAsync(this.popupView, { token: this.disposeToken });
  }

  protected override async onInitializeAsync() {
    await this.icons.buildIconsAsync(this.view.nodes.prizesHolder, this.rewards);
    this.view.nodes.collectBtn.clicked.add(this.view.dismiss, this.view);
  }

  protected override async onStartAsync() {
    await this.screen.showModalPopupV3Async(this.view, this.stopToken);
  }
}
export class MazeRewardPopupController extends MazePrizePopupController {
  constructor(rewards: SkuRewards) {
    super(MazeRewardPopup, rewards);
  }
}
export class MazeChestRewardPopupController extends MazePrizePopupController {
  constructor(rewards: SkuRewards) {
    super(MazeChestRewardPopup, rewards);
  }
}
export class MazeMilestoneCompletePopupController extends MazePrizePopupController {
  constructor(private readonly parameters: MazeCompleteMilestoneParams) {
    super(MazeMilestoneCompletePopup, parameters.rewards);
  }

  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    this.view.nodes.prizeText.text = this.parameters.isLastMilestone
      ? 'You have found the way out of the maze!'
      : 'You have reached a big prize!';
  }
}

class MazeUpgradedPrizePopup extends ui(MessagePopup, mazeUpgradedPrizePopup) {}
export class MazeUpgradedPrizePopupController extends messagePopup({ view: MazeUpgradedPrizePopup, errors }) {
  private readonly mazeCloneControlFactory = inject(IMazeCloneControlFactory);

  constructor() {
    super({ lines: ['The next big prize is worth more now.'] });
  }

  protected override createUiControlAsync() {
    return this.mazeCloneControlFactory.createAndInitializeAsync(MazeUpgradedPrizePopup, { token: this.disposeToken });
  }
}

class MazeOutOfKeysDialog extends ui(MessagePopup, mazeOutOfKeysDialog) {}
/** Its result is 'buyBtn' when the player asks for more keys. */
export class MazeOutOfKeysDialogController extends messagePopup({ view: MazeOutOfKeysDialog, errors }) {
  private readonly mazeCloneControlFactory = inject(IMazeCloneControlFactory);

  constructor(private readonly isPaymentPageEnabled: boolean) {
    super({ lines: ['You have used all your keys.', 'Spin any machine to fill the bar again.'] });
  }

  protected override createUiControlAsync() {
    return this.mazeCloneControlFactory.createAndInitializeAsync(MazeOutOfKeysDialog, { token: this.disposeToken });
  }

  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    if (!this.isPaymentPageEnabled) this.view.buyBtn_Dis();
  }
}

class MazeTutorialUiControl extends ui(PopupV3Layout, mazeTutorial) {}
export class MazeTutorialController extends howToPlay({ view: MazeTutorialUiControl, pages: 3 }) {
  private readonly mazeCloneControlFactory = inject(IMazeCloneControlFactory);

  protected override createUiControlAsync() {
    return this.mazeCloneControlFactory.createAndInitializeAsync(MazeTutorialUiControl, { token: this.disposeToken });
  }
}
