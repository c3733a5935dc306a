import { popup } from '#app/ui/popups/Popup';
import { inject } from '#core/di/inject';
import { waitForAsync } from '#core/signals/waitFor';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { IBundlesService } from '../common/bundles/BundlesService';
import { GoddessWheelBonusResult } from '../common/GoddessWheelBonusResult';
import { TwoRingWheelUiControl } from '../common/progress/wheel/TwoRingWheelUiControl';
import { ZazoWheelStopAngles } from '../common/progress/wheel/ZazoWheel';
import { IRewardsPresenter } from '../common/rewards/collecting/RewardsPresenter';
import { IBigRewardIconFactory, injectIconBuilder } from '../common/rewards/icons/iconKinds';
import type { UnseenTurn } from '../common/turns/UnseenTurn';
import type { GoddessWheelConfiguration, GoddessWheelInnerWedge, GoddessWheelSpinResult } from './GoddessWheelApi';
import { IWheelDataProvider } from './GoddessWheelDataProvider';
import { GoddessWheelExceptionHandler } from './GoddessWheelExceptionHandler';
import { GoddessWheelSkinResolver } from './GoddessWheelSkinResolver';
import { GoddessWheelUiControl, GoddessWheelWedgeUiControl } from './GoddessWheelUiControl';
import { getInnerWedgeName, getOuterWedgeName, getPrizeName, getRewardValue } from './wedgeNames';

export interface GoddessWheelSpin {
  readonly result: GoddessWheelSpinResult;
  /** What it has won. */
  readonly rewards: SkuRewards;
}

/** The outer ring draws coins or a boost, the inner one how much of it. */
export class GoddessWheelScreenController extends popup({
  view: GoddessWheelUiControl,
  errors: GoddessWheelExceptionHandler,
}) {
  private readonly wheelDataProvider = inject(IWheelDataProvider);
  private readonly bundlesService = inject(IBundlesService);
  private readonly skinResolver = inject(GoddessWheelSkinResolver);
  private readonly presenter = inject(IRewardsPresenter);
  private readonly balance = inject(IBalanceController);
  private readonly prizeIcons = injectIconBuilder(IBigRewardIconFactory);
  private readonly press = this.owns(new LockWithCancellation());
  private readonly innerNames = new Map<GoddessWheelInnerWedge, string>();
  private configuration!: GoddessWheelConfiguration;
  private wheelView!: TwoRingWheelUiControl;

  constructor(private readonly spins: UnseenTurn<[], GoddessWheelSpin>) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view, disposeToken: token } = this;
    view.setSkin(this.skinResolver.getCurrentSkinName());
    view.showState('Spin');
    const [wheelView, configuration] = await whenAll([
      this.controls.createAndInitializeAsync(TwoRingWheelUiControl, { token }),
      this.wheelDataProvider.getWheelConfigurationAsync(token),
    ]);
    this.wheelView = this.owns(wheelView);
    this.configuration = configuration;
    view.nodes.wheelHolder.addChild(wheelView.rootNode);
    await whenAll([this.drawOuterRingAsync(), this.nameInnerWedgesAsync()]);
    this.showGroup(configuration.innerWedges[0]?.groupType);
    view.spinClicked.add(this.spinAsync, this, 'Could not spin the goddess wheel');
    view.closeClicked.add(view.dismiss, view);
  }

  override handleError(text: string, error: unknown) {
    return this.getExceptionHandler().handleExceptionWithErrorPopupAsync(error, text);
  }

  private async drawOuterRingAsync() {
    const { outerWedges } = this.configuration;
    if (!outerWedges.length) throw new Error('The goddess wheel has no wedges');
    const places = Array.from({ length: this.wheelView.wheel.sectorsCount }, (_, index) => index);
    await whenAll(
      places.map(async (index) => {
        const wedge = await this.controls.createAndInitializeAsync(GoddessWheelWedgeUiControl, {
          token: this.disposeToken,
        });
        wedge.initialize(getOuterWedgeName(outerWedges[index % outerWedges.length]!.groupType));
        this.wheelView.setOuterIcon(index, wedge);
      }),
    );
  }

  private async nameInnerWedgesAsync() {
    const { innerWedges } = this.configuration;
    const bundles = await this.bundlesService.getBundlesWithResultAsync(innerWedges.map(({ bundleId }) => bundleId));
    for (const wedge of innerWedges) {
      const rewards = bundles.find(({ id }) => id === wedge.bundleId)?.rewards;
      this.innerNames.set(wedge, getInnerWedgeName(wedge.groupType, getRewardValue(rewards)));
    }
  }

  /** The inner ring repeats the amounts of one group all around. It returns them in their order. */
  private showGroup(groupType: string | undefined) {
    const wedges = this.configuration.innerWedges.filter((wedge) => wedge.groupType === groupType);
    for (let index = 0; wedges.length && index < this.wheelView.wheel.sectorsCount; index++) {
      this.wheelView.setInnerText(index, this.innerNames.get(wedges[index % wedges.length]!) ?? '');
    }
    return wedges;
  }

  private async spinAsync() {
    using _press = this.press.firstOnly();
    using _hold = this.balance.holdBalance();
    const { view, wheelView } = this;
    view.showState('Spinning');
    wheelView.wheel.start();
    let spin: GoddessWheelSpin;
    let isBooked = false;
    const showAsync = async (
      { result, rewards: won }: GoddessWheelSpin,
      _token: CancellationToken,
      isRepeat: boolean,
    ) => {
      isBooked = isRepeat;
      await guardAsync(this, 'Could not stop the goddess wheel', () => this.stopAsync(result));
      await this.prizeIcons.buildIconsAsync(view.nodes.rewardHolder, won);
      view.showState('Collect');
    };
    try {
      spin = await this.spins.runAsync([], showAsync, this.stopToken);
    } catch (error) {
      if (!this.isDisposed) {
        wheelView.wheel.dispose();
        view.showState('Spin');
      }
      throw error;
    }
    const { rewards } = spin;
    try {
      await waitForAsync(view.collectClicked, this.stopToken);
    } finally {
      if (!this.isDisposed) view.collectBtn_Dis();
      await this.presenter.collectAsync(rewards, view.nodes.rewardHolder, { token: this.disposeToken, isBooked });
      if (!this.isDisposed) view.close(new GoddessWheelBonusResult(true, rewards.getCoinsAmountExt()));
    }
  }

  private async stopAsync({ outerWedgeId, innerWedgeId }: GoddessWheelSpinResult) {
    this.stopToken.throwIfCancellationRequested();
    const { wheel } = this.wheelView;
    const outer = this.configuration.outerWedges.findIndex(({ id }) => id === outerWedgeId);
    const { groupType = '' } = this.configuration.outerWedges[outer] ?? {};
    const wedges = this.showGroup(groupType);
    const inner = wedges.findIndex(({ id }) => id === innerWedgeId);
    const amount = wedges[inner] && this.innerNames.get(wedges[inner]);
    this.view.setPrize(amount ? getPrizeName(groupType, amount) : '');
    const angle = 360 / wheel.sectorsCount;
    await wheel.stopAtAsync(new ZazoWheelStopAngles(Math.max(0, outer), Math.max(0, inner), angle), this.stopToken);
  }
}
