import { UiController } from '#app/ui/controllers/UiController';
import { ViewController } from '#app/ui/controllers/ViewController';
import { withSettings } from '#app/ui/controllers/withSettings';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { timeTexts } from '#app/ui/countdown/timeTexts';
import { DAY } from '#core/dates';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { VipCenterAssets } from '../../data/VipCenterAssets';
import { IVipCenterDataProvider } from '../../data/VipCenterDataProvider';
import type { VipCenterItemModelBase } from '../../data/vipCenterItems';
import { VipCenterGroupType } from '../../VipCenterOpenParams';
import { vipCenterBackground, vipCenterExpirationTimer, vipCenterTabPanel } from '../VipCenter.scene';
import type { VipCenterMainScreenUiControl } from '../VipCenterMainScreenUiControl';

// The smaller parts of the VIP centre's screen, each over a control or a button of its own.

export class VipCenterTabPanelUiControl extends ui(SceneUiControlBase, vipCenterTabPanel) {}

export class VipCenterTabPanelController extends ViewController<VipCenterTabPanelUiControl> {
  readonly tabClicked = new Signal<[groupType: VipCenterGroupType]>();
  isEnabled = true;
  private readonly dataProvider = inject(IVipCenterDataProvider);

  constructor(private groupType = VipCenterGroupType.VipCenter) {
    super({ view: VipCenterTabPanelUiControl });
  }

  select(groupType: VipCenterGroupType) {
    this.groupType = groupType;
    const { vipClubBtn, newsFeedBtn } = this.view.nodes;
    vipClubBtn.postStateMachineEvent(groupType === VipCenterGroupType.VipCenter ? 'Up' : 'Down');
    newsFeedBtn.postStateMachineEvent(groupType === VipCenterGroupType.NewsFeed ? 'Up' : 'Down');
    this.updateUnread();
  }

  /** A tab has a mark while it holds an item that the player has not viewed. */
  updateUnread() {
    const { vipClubUnread, newsFeedUnread } = this.view.nodes;
    const stateOf = (groupType: VipCenterGroupType) =>
      groupType !== this.groupType &&
      this.dataProvider.items.some((item) => item.groupType === groupType && !item.viewCount)
        ? 'Show'
        : 'Hide';
    vipClubUnread.postStateMachineEvent(stateOf(VipCenterGroupType.VipCenter));
    newsFeedUnread.postStateMachineEvent(stateOf(VipCenterGroupType.NewsFeed));
  }

  protected override async onInitializeAsync() {
    const press = (groupType: VipCenterGroupType) => () => this.isEnabled && this.tabClicked.emit(groupType);
    this.view.nodes.vipClubBtn.clicked.add(press(VipCenterGroupType.VipCenter), this);
    this.view.nodes.newsFeedBtn.clicked.add(press(VipCenterGroupType.NewsFeed), this);
    this.select(this.groupType);
  }
}

export class VipCenterBackgroundStaticItemUiControl extends ui(SceneUiControlBase, vipCenterBackground) {}

export class VipCenterBackgroundController extends withSettings(
  ViewController<VipCenterBackgroundStaticItemUiControl>,
  { view: VipCenterBackgroundStaticItemUiControl },
) {}

export class VipCenterExpirationTimerUiControl extends ui(SceneUiControlBase, vipCenterExpirationTimer) {}

/** Counts down to the end of the item in focus, where that ends within two days. */
export class VipCenterExpirationTimerController extends withSettings(
  ViewController<VipCenterExpirationTimerUiControl>,
  {
    view: VipCenterExpirationTimerUiControl,
  },
) {
  isBlocked = false;
  private readonly countdown = this.owns(new CountdownWrapper());

  showFor(item: VipCenterItemModelBase | undefined) {
    this.countdown.dispose();
    const end = item?.endTime;
    const isSoon = !!end && end.getTime() > Date.now() && end.getTime() - Date.now() < 2 * DAY;
    if (!isSoon || this.isBlocked) return this.view.timerStates_Hide();
    this.countdown.initialize(
      (left) => {
        const { hours, minutes, seconds } = timeTexts(left, {});
        this.view.nodes.timeText.text = `${hours}:${minutes}:${seconds}`;
      },
      end,
      () => this.view.timerStates_Hide(),
    );
    return this.view.timerStates_Show();
  }
}

/** Shows the logo that the server has for the news feed. */
export class VipCenterNewsFeedLogoController extends UiController {
  screenControl!: VipCenterMainScreenUiControl;
  private readonly assets = this.owns(inject(ILifetimeScope).create(VipCenterAssets));

  protected override async onInitializeAsync() {
    await this.assets.preloadAsync(DynamicAssetKey.VipCenter, this.disposeToken);
    const { newsFeedLogo } = this.assets;
    if (newsFeedLogo) this.screenControl.setNewsFeedLogo(newsFeedLogo);
    else this.screenControl.setNewsFeedLogoDefaultState();
  }
}

export class VipCenterBackButtonController extends UiController {
  screenControl!: VipCenterMainScreenUiControl;
  readonly backButtonClicked = new Signal();

  protected override async onInitializeAsync() {
    this.screenControl.nodes.closeBtn.clicked.add(() => this.backButtonClicked.emit(), this);
  }
}
