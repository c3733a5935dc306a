import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { popup } from '#app/ui/popups/Popup';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { AppException } from '#core/errors';
import { guardAsync } from '#core/tasks/tasks';
import { CollectiblesTriggerType } from '#framework/enums/CollectiblesTriggerType';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { CollectiblesTriggerMessage, DisableCollectiblesAggregationEvent } from '../common/album/albumMessages';
import { ICollectiblesDataProvider } from '../common/album/albumServices';
import { ICraftingBoxProvider } from '../common/benefits/benefitSources';
import { WheelController } from '../common/progress/wheel/WheelController';
import { finishAngleOf } from '../common/progress/wheel/wheelGeometry';
import {
  type AdvertisingReward,
  AdvertisingRewardPopupParams,
  AdvertisingRewardType,
  type AdvertisingWheelParams,
  CloseAdvertisingWheelEvent,
} from './advertisingModels';
import { AdvertisingRewardPopupController } from './AdvertisingRewardPopupController';
import { AdvertisingExceptionHandler, IAdvertisingService } from './AdvertisingService';
import { AdvertisingWheelUiControl, isSpecial } from './advertisingViews';

const SPIN_TRIGGER_WAIT = 6000;

function failFor(kind: string): never {
  throw new AppException(
    `Can't generate advertising wheel because wheel configuration has incorrect ${kind} rewards configured`,
  );
}

/** Spins the wheel of a watched video to the wedge that the server has chosen. */
export class AdvertisingWheelController extends popup({
  view: AdvertisingWheelUiControl,
  errors: AdvertisingExceptionHandler,
}) {
  override readonly handle = handles(
    this,
    on(CloseAdvertisingWheelEvent, () => this.view.dismiss()),
  );
  private readonly advertisingService = inject(IAdvertisingService);
  private readonly controllers = inject(IControllerFactory);
  private readonly collectibles = inject.optional(ICollectiblesDataProvider);
  private readonly crafting = inject.optional(ICraftingBoxProvider);
  private readonly countdown = this.owns(new CountdownWrapper());
  private rewards: readonly AdvertisingReward[] = [];
  private wonIndex = 0;
  private wheelSpinned = false;

  constructor(private readonly parameters: AdvertisingWheelParams) {
    super();
  }

  initializeSpinCountdown() {
    this.countdown.initialize(undefined, SPIN_TRIGGER_WAIT, () => this.spin());
  }

  async trySetWheelChestRewardsInfoAsync() {
    const ids = this.rewards.filter(({ isChest }) => isChest).map(({ packageId }) => Math.trunc(packageId));
    if (ids.length) await this.collectibles?.getChestInfoAsync(ids).catch(() => failFor('chest'));
  }

  async trySetWheelCraftBoxRewardsInfoAsync() {
    for (const { isCraftBox, packageId } of this.rewards) {
      if (isCraftBox) await this.crafting?.getBoxInfoByPackageIdAsync(packageId).catch(() => failFor('craft box'));
    }
  }

  async onWheelStopped() {
    const { spinButtonStopSound, winSound, winStates } = this.view.nodes;
    const { rewardType } = this.rewards[this.wonIndex]!;
    spinButtonStopSound.extractSound()?.play();
    winSound.extractSound()?.play();
    const isBig = rewardType === AdvertisingRewardType.Jackpot || isSpecial(rewardType);
    await winStates.postStateMachineEventAsync(isBig ? 'BigWin' : 'Win', this.stopToken);
    await this.displayPopupAndCollectWheelRewardAsync();
  }

  async displayPopupAndCollectWheelRewardAsync() {
    const { view, events } = this;
    const { tranKey, advertisingStrategy } = this.parameters;
    const parameters = new AdvertisingRewardPopupParams(this.rewards[this.wonIndex]!, tranKey, advertisingStrategy);
    events.sendMessage(new CollectiblesTriggerMessage(CollectiblesTriggerType.VIDEO_ADS_REWARD));
    await guardAsync(this, 'Could not collect the reward of the wheel', () =>
      this.controllers
        .createEx(AdvertisingRewardPopupController, parameters)
        .withContext(this.screen)
        .runAsync(this.stopToken),
    );
    events.sendMessage(new DisableCollectiblesAggregationEvent());
    view.dismiss();
  }

  protected override async onInitializeAsync() {
    const transaction = await this.advertisingService.getTransactionAsync(this.parameters.tranKey, this.disposeToken);
    this.rewards = transaction.rewardConfigs;
    this.wonIndex = transaction.rewardedIndex;
    await this.trySetWheelChestRewardsInfoAsync();
    await this.trySetWheelCraftBoxRewardsInfoAsync();
    this.view.setWedges(this.rewards);
    this.view.spinClicked.add(this.spin, this);
    this.view.onOpened.addOnce(this.initializeSpinCountdown, this);
  }

  private spin() {
    if (this.wheelSpinned) return;
    this.wheelSpinned = true;
    const { view, rewards } = this;
    const wheel = this.owns(new WheelController(view.game, view.nodes.wheelTransform, rewards.length));
    view.spinBtn_Dis();
    wheel.normalizedSectorCalculation = true;
    wheel.newSegment.add(() => view.nodes.tickSound.extractSound()?.play(), this);
    wheel.wheelStopped.add(this.onWheelStopped, this, 'Could not show the win');
    wheel.stopAt(finishAngleOf(this.wonIndex, rewards.length));
  }
}
