import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import { inject } from '#core/di/inject';
import { formatComposite } from '#engine/text/numericPattern';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';
import type { ZirirUvirePickInfo } from '../data/zirirUvireModels';
import { ZirirUvireExceptionHandler } from '../data/zirirUvireServices';
import { zirirUvireBoardComplete } from '../ZirirUvire.scene';

export class ZirirUvireBoardCompleteControllerParam {
  constructor(
    readonly pickInfo: ZirirUvirePickInfo,
    /** Counted from 0. */
    readonly boardId: number,
    /** After a lost answer the balance may have the coins already. */
    readonly isBooked: boolean,
  ) {}
}

class ZirirUvireBoardCompletePopup extends ui(PopupV3Layout, zirirUvireBoardComplete, {
  collectClicked: 'collectBtn',
}) {
  override readonly navigationSettings = new NavigationSettings(true);

  override onNavigateBack() {
    this.collectClicked.emit();
  }
}
const safesOfMap = 3;

/** Hands over what the bag has held. */
export class ZirirUvireBoardCompleteController extends popup({
  view: ZirirUvireBoardCompletePopup,
  errors: ZirirUvireExceptionHandler,
}) {
  private readonly icons = injectIconBuilder(IPlainIconFactory);
  private readonly presenter = inject(IRewardsPresenter);
  private isCollected = false;

  constructor(private readonly parameters: ZirirUvireBoardCompleteControllerParam) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view } = this;
    const { pickInfo, boardId } = this.parameters;
    const { boardText, rewardsHolder } = view.nodes;
    boardText.text =
      boardId < safesOfMap ? formatComposite(boardText.text, boardId + 1) : 'The secret safe was worth it!';
    view.collectClicked.add(this.collectAsync, this, 'Could not collect the loot');
    await this.icons.buildIconsAsync(rewardsHolder, pickInfo.rewards);
  }

  protected override async onStartAsync() {
    try {
      await super.onStartAsync();
    } finally {
      // A popup that was cut off has not handed anything over.
      await this.collectAsync();
    }
  }

  private async collectAsync() {
    if (this.isCollected) return;
    this.isCollected = true;
    const { view } = this;
    const { pickInfo, isBooked } = this.parameters;
    view.collectBtn_Dis();
    const { rewardsHolder } = view.nodes;
    await this.presenter.collectAsync(pickInfo.rewards, rewardsHolder, { context: this.screen, isBooked });
    view.dismiss();
  }
}
