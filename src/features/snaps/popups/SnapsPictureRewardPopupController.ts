import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ui } from '#app/ui/controls/ui';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { OverlaySettings } from '#app/ui/overlay/OverlaySettings';
import { Popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NodeShowingProcessorsBuilder } from '#app/ui/showing/NodeShowingProcessorsBuilder';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { whenAll, withTimeout } from '#core/tasks/tasks';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { benefitsOfUnits } from '../../common/bottomPanel/rewardsOfUnits';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { UntoldPrizes } from '../../common/rewards/collecting/UntoldPrizes';
import { IRewardFormulaBuilder } from '../../common/rewards/icons/FormulaBuilder';
import { ISnapsDynamicAssetsProvider } from '../data/SnapsDynamicAssetsProvider';
import { SnapsException, SnapsExceptionHandler, SnapsServiceException } from '../data/snapsExceptions';
import { SnapsRewardKind } from '../data/snapsModels';
import { SnapsPopUpScreenResult } from '../data/snapsResults';
import { ISnapsRewardGateway } from '../data/SnapsRewardGateway';
import { ISnapsService } from '../data/SnapsService';
import { OpenSnapsReCompletePopupEvent } from '../events/snapsMessages';
import { SnapsAlbumCompletePopupController, SnapsSetCompletePopupController } from './completionPopups';
import { snapsPictureReward } from './SnapsPopups.scene';
import { SnapsAlbumCompletePopupParams, type SnapsPictureRewardParams, SnapsSetCompleteParams } from './snapsRequests';

/** On a silent line the popup would lose its turn before the read fails, and nobody would tell of the prize. */
const albumPatience = 5 * SECOND;

export class SnapsPictureRewardPopup extends ui(PopupV3Layout<SnapsPopUpScreenResult>, snapsPictureReward, {
  snapButtonClicked: 'snapBtn',
  collectButtonClicked: 'collectBtn',
}) {
  override defaultResult = SnapsPopUpScreenResult.success;
  private isOutroPlayed = false;

  async popUpOutroAsync(token: CancellationToken) {
    if (this.isOutroPlayed) return;
    this.isOutroPlayed = true;
    await whenAll([
      this.background_Outro_Async(token),
      this.overlay_Outro_Async(token),
      this.content_Outro_Async(token),
    ]);
  }
}

/** Lets the player take the photo and collect its prize, then the prizes of the set and the album that it completes. */
export class SnapsPictureRewardPopupController extends Popup<SnapsPictureRewardPopup> {
  private readonly service = inject(ISnapsService);
  private readonly snapsRewardGateway = inject(ISnapsRewardGateway);
  private readonly assets = this.owns(inject(ISnapsDynamicAssetsProvider));
  private readonly formulaBuilder = inject(IRewardFormulaBuilder);
  private readonly presenter = inject(IRewardsPresenter);
  private readonly balanceController = inject(IBalanceController);
  private readonly untold = inject(UntoldPrizes);
  private readonly overlays = inject(IOverlayController);
  private readonly controllers = inject(IControllerFactory);

  constructor(private readonly pictureReward: SnapsPictureRewardParams) {
    super({ view: SnapsPictureRewardPopup, errors: SnapsExceptionHandler });
  }

  protected override async onInitializeAsync() {
    // The offer of a new album waits behind this popup.
    if (this.rewardsOf(SnapsRewardKind.AlbumCompletedReward) && !this.pictureReward.isBonus) this.offerNewAlbum();
  }

  protected override async onStartAsync(): Promise<SnapsPopUpScreenResult> {
    using _ = this.balanceController.holdBalance();
    const { pictureId, isBonus } = this.pictureReward;
    if (!isBonus) return await this.showAllAsync();
    const units = await this.snapsRewardGateway.collectPhotoBonusAsync(pictureId);
    let result = SnapsPopUpScreenResult.success;
    if (!units) return result;
    // From here on the prize is booked, and only the last popup has told all of it.
    const prize = { id: `photo ${pictureId}`, title: 'Photo prizes', rewards: benefitsOfUnits(units) };
    using _prize = this.untold.add(prize);
    if (this.rewardsOf(SnapsRewardKind.AlbumCompletedReward)) this.offerNewAlbum();
    await this.untold.showOwnAsync([prize.id], async () => (result = await this.showAllAsync()), this.stopToken);
    return result;
  }

  private async showAllAsync(): Promise<SnapsPopUpScreenResult> {
    const { MilestoneReward, SetCompletedReward, AlbumCompletedReward } = SnapsRewardKind;
    let result = await this.tellAsync(MilestoneReward, async () => {
      await this.prepareAsync();
      return await this.showPopupAsync();
    });
    if (this.rewardsOf(SetCompletedReward)) {
      result = await this.tellAsync(SetCompletedReward, () => this.openSetCompletePopupAsync());
    }
    if (this.rewardsOf(AlbumCompletedReward)) {
      result = await this.tellAsync(AlbumCompletedReward, () => this.openAlbumCompletePopupAsync());
    }
    return result;
  }

  /** The usual window tells of a prize whose own popup fails, as without the album. Of a bonus the next lobby tells. */
  private async tellAsync(kind: SnapsRewardKind, showAsync: () => Promise<SnapsPopUpScreenResult>) {
    try {
      return await showAsync();
    } catch (error) {
      if (isCanceled(error) || this.pictureReward.isBonus) throw error;
      this.handleError('Could not show the prize of a photo', error);
      const { viewContext: context, stopToken: token } = this;
      const { isBooked } = this.pictureReward;
      const rewards = this.rewardsOf(kind) ?? new SkuRewards();
      await this.presenter.showAsync(rewards, { title: 'Photo prizes', context, token, isBooked });
      return SnapsPopUpScreenResult.success;
    }
  }

  async showPopupAsync(): Promise<SnapsPopUpScreenResult> {
    if (!this.viewContext) throw new SnapsException('Raraz Picture Reward PopUp showing failed. ViewContext = null');
    const processors = NodeShowingProcessorsBuilder.empty(this.view.framePulse).withFade(0).get();
    return this.viewContext.showModalPopupV3Async(this.view, this.stopToken, processors);
  }

  async openSetCompletePopupAsync(): Promise<SnapsPopUpScreenResult> {
    const album = await this.getAlbumAsync();
    const sets = album.sets.filter(({ photos }) => photos.some(({ id }) => id === this.pictureReward.pictureId));
    if (sets.length !== 1) throw new SnapsServiceException(`${sets.length} sets have the photo of a completed set`);
    const parameters = new SnapsSetCompleteParams(
      sets[0]!,
      this.rewardsOf(SnapsRewardKind.SetCompletedReward)!,
      this.pictureReward.isBooked,
    );
    return this.controllers
      .createEx(SnapsSetCompletePopupController, parameters)
      .withContext(this.viewContext)
      .runAsync(this.stopToken);
  }

  async openAlbumCompletePopupAsync(): Promise<SnapsPopUpScreenResult> {
    const rewards = this.rewardsOf(SnapsRewardKind.AlbumCompletedReward)!;
    const parameters = new SnapsAlbumCompletePopupParams(
      await this.getAlbumAsync(),
      rewards,
      this.pictureReward.isBooked,
    );
    return this.controllers
      .createEx(SnapsAlbumCompletePopupController, parameters)
      .withContext(this.viewContext)
      .runAsync(this.stopToken);
  }

  private rewardsOf(kind: SnapsRewardKind): SkuRewards | undefined {
    return this.pictureReward.rewards.get(kind);
  }

  private offerNewAlbum() {
    this.events.sendMessage(new OpenSnapsReCompletePopupEvent());
  }

  private showOverlay() {
    return this.overlays.showGlobalOverlay({ name: 'SnapsPhoto', settings: OverlaySettings.SPINNER_OVERLAY });
  }

  private async getAlbumAsync() {
    using _ = this.showOverlay();
    const album = await withTimeout(this.service.getAlbumInfoAsync(this.stopToken), albumPatience);
    return album ?? raiseNoAlbum();
  }

  private async prepareAsync() {
    using _ = this.showOverlay();
    const { view, stopToken: token, assets } = this;
    const { pictureId, showSnapScene } = this.pictureReward;
    const { animalHolder, photoHolder, photoNameText, rewardHolder } = view.nodes;
    const rewards = this.rewardsOf(SnapsRewardKind.MilestoneReward) ?? new SkuRewards();
    const [urls, album] = await whenAll([this.service.getAlbumPhotosAssetsAsync(token), this.getAlbumAsync()]);
    const url = urls.getAvailablePhotoUrl(pictureId);
    photoNameText.text = album.photos.find(({ id }) => id === pictureId)?.photoName ?? '';
    await whenAll([
      assets.tryLoadImageAsync(url, animalHolder, token),
      assets.tryLoadImageAsync(url, photoHolder, token),
      this.formulaBuilder.buildFormulaAsync(rewardHolder, rewards, { size: BenefitIconSize.Standard }),
    ]);
    if (!showSnapScene) view.content_Photo();
    view.snapButtonClicked.add(() => view.content_Photo(), this);
    this.servePresses(view.collectButtonClicked, () => this.collectAsync(rewards), 'Could not collect the prize');
  }

  private async collectAsync(rewards: SkuRewards) {
    const { view } = this;
    view.collectBtn_Dis();
    const { isBooked } = this.pictureReward;
    await this.presenter.collectAsync(rewards, view.nodes.rewardHolder, { context: view, isBooked });
    await view.popUpOutroAsync(this.stopToken);
    view.dismiss();
  }
}

function raiseNoAlbum(): never {
  throw new SnapsServiceException('Server returned null Album info. User state may not yet be initialized.');
}
