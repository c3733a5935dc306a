import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { tutorialPopup } from '#app/ui/popups/TutorialPopup';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import type { Event } from '#engine/nodes/events';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { IRewardFormulaBuilder } from '../../common/rewards/icons/FormulaBuilder';
import { IVideoStreamingController } from '../../common/video/VideoStreamingController';
import { VideoStreamingInfo } from '../../common/video/VideoStreamingInfo';
import { SnapsTutorialAssetsDto } from '../data/photoAssets';
import { SnapsTutorialPagesConfig, TutorialRewardType } from '../data/snapsConfig';
import { ISnapsDynamicAssetsProvider } from '../data/SnapsDynamicAssetsProvider';
import { SnapsExceptionHandler } from '../data/snapsExceptions';
import type { SnapsAlbumInfo } from '../data/snapsModels';
import { SnapsPopUpScreenResult } from '../data/snapsResults';
import { pageTurnOf } from './pageTurnOf';
import { snapsTutorial } from './SnapsAlbum.scene';

export class SnapsTutorialScreenParams {
  constructor(readonly album: SnapsAlbumInfo) {}
}

export class SnapsTutorialUiControl extends ui(PopupV3Layout<SnapsPopUpScreenResult>, snapsTutorial, {
  closeButtonClicked: 'closeBtn',
  arrowLeftClicked: 'arrowLeftBtn',
  arrowRightClicked: 'arrowRightBtn',
  playButtonClicked: 'playBtn',
}) {
  override defaultResult = SnapsPopUpScreenResult.success;

  setArrows(page: number, { minPageNumber, maxPageNumber }: SnapsTutorialAssetsDto) {
    if (page > minPageNumber) this.arrowLeftBtn_Up();
    else this.arrowLeftBtn_Dis();
    if (page < maxPageNumber) this.arrowRightBtn_Up();
    else this.arrowRightBtn_Dis();
  }
}

/** Explains the feature page by page. Some pages show what a set or the album pays. */
export class SnapsTutorialController extends tutorialPopup({
  view: SnapsTutorialUiControl,
  pages: 1,
  errors: SnapsExceptionHandler,
}) {
  private readonly assets = this.owns(inject(ISnapsDynamicAssetsProvider));
  private readonly rewardFormulaBuilder = inject(IRewardFormulaBuilder);
  private readonly videoStreamingController = inject(IVideoStreamingController);
  private tutorialAssets!: SnapsTutorialAssetsDto;
  private pagesConfig = new SnapsTutorialPagesConfig();

  constructor(private readonly parameters: SnapsTutorialScreenParams) {
    super();
  }

  override get maxPages() {
    return this.tutorialAssets.maxPageNumber;
  }

  async getTutorialAssetsAsync() {
    return new SnapsTutorialAssetsDto(await this.assets.getTutorialAsync(this.disposeToken));
  }

  protected override async onInitializeAsync() {
    const { view, disposeToken } = this;
    const [assets, rewards] = await whenAll([
      this.getTutorialAssetsAsync(),
      this.assets.getTutorialRewardsAsync(disposeToken),
    ]);
    this.tutorialAssets = assets;
    this.pagesConfig = new SnapsTutorialPagesConfig(assets.maxPageNumber, rewards);
    view.nodes.playBtn.visible = !!assets.videoUrl;
    view.closeButtonClicked.add(view.dismiss, view);
    view.arrowLeftClicked.add(() => this.tryChangePageAsync(this.currentPage - 1), this);
    view.arrowRightClicked.add(() => this.tryChangePageAsync(this.currentPage + 1), this);
    view.nodes.swipeArea.eventOccured.add(this.onTouchEvent, this);
    this.servePresses(view.playButtonClicked, this.playVideoAsync, 'Could not play the video');
    await this.changePageAsync(1);
  }

  protected override async changePageAsync(page: number) {
    const { view, tutorialAssets, disposeToken } = this;
    view.page_Hidden();
    view.nodes.pageText.text = tutorialAssets.getPageText(page);
    await this.assets.loadImageAsync(tutorialAssets.getPageUrl(page), view.nodes.pictureHolder, disposeToken);
    await this.showRewardsAsync(page);
    view.setArrows(page, tutorialAssets);
    view.page_Shown();
    this.assets.fetchAhead([tutorialAssets.getPageUrl(page + 1)]);
  }

  private onTouchEvent(event: Event) {
    const by = pageTurnOf(event);
    return by ? this.tryChangePageAsync(this.currentPage + by) : undefined;
  }

  private async showRewardsAsync(page: number) {
    const { rewardHolder } = this.view.nodes;
    rewardHolder.removeAllChildren();
    if (!this.pagesConfig.pageHasRewards(page)) return;
    const { rewardType, setId } = this.pagesConfig.getRewardConfig(page)!;
    const { album } = this.parameters;
    const rewards =
      rewardType === TutorialRewardType.Set ? album.sets.find(({ id }) => id === setId)?.rewards : album.rewards;
    if (rewards) {
      await this.rewardFormulaBuilder.buildFormulaAsync(rewardHolder, rewards, { size: BenefitIconSize.Standard });
    }
  }

  private async playVideoAsync() {
    const { videoUrl } = this.tutorialAssets;
    if (videoUrl) await this.videoStreamingController.showAsync(new VideoStreamingInfo(this.view, videoUrl));
  }
}
