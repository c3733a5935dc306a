import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { PackageGroupReady } from '#framework/assets/assetEvents';
import { SkuId } from '#framework/enums/SkuId';
import { BottomPanelTabButtonUiControl } from '../common/bottomPanel/BottomPanelTabButtonUiControl';
import { tabButton } from '../common/bottomPanel/TabButtonControllerBase';
import { IRewardPlaces } from '../common/rewards/collecting/RewardPlaces';
import { IDavaZiridFeatureReadyController } from './art/davaZiridGates';
import { davaZiridTabButton } from './CoinPusher.scene';
import { IDavaZiridDataProvider } from './data/DavaZiridDataProvider';
import { DavaZiridExceptionHandler } from './data/DavaZiridExceptionHandler';
import { DavaZiridDataUpdatedEvent, OpenDavaZiridEvent } from './data/davaZiridMessages';

export class DavaZiridTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, davaZiridTabButton) {}

/** Opens the board from the lobby. Its bubble counts the chips. */
export class DavaZiridTabButtonController extends tabButton({
  view: DavaZiridTabButtonUiControl,
  gate: IDavaZiridFeatureReadyController,
  errors: DavaZiridExceptionHandler,
}) {
  override readonly handle = handles(
    this,
    on(DavaZiridDataUpdatedEvent, () => this.setButtonStateInternalAsync()),
    on(PackageGroupReady, () => this.setButtonStateInternalAsync()),
  );
  private readonly davaZiridDataProvider = inject(IDavaZiridDataProvider);
  private readonly places = inject(IRewardPlaces);

  protected override async onInitializeAsync() {
    this.owns(this.places.keep(this.view.rootNode, SkuId.DavaZiridChips));
  }

  protected override async setButtonStateAsync(token: CancellationToken) {
    this.view.setStateReady();
    await this.davaZiridDataProvider.initializeAsync(token);
    if (this.isDisposed) return;
    this.showTipBubbleWithCount(this.davaZiridDataProvider.chipsBalance);
    this.showButtonTimer(this.davaZiridDataProvider.endDate);
  }

  protected onTabButtonClicked() {
    this.events.sendMessage(new OpenDavaZiridEvent());
  }
}
