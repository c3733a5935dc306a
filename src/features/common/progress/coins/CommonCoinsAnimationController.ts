import { UiController } from '#app/ui/controllers/UiController';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { SkuId } from '#framework/enums/SkuId';
import { RewardFlight } from '../../rewards/collecting/RewardFlight';
import { coinsAnimation } from './CoinsAnimation.scene';

export class CoinsAnimationUiControl extends ui(SceneUiControlBase, coinsAnimation) {}

/** Flies coins from its canvas to the balance, once. It shows the movement only; the caller credits them afterwards. */
export abstract class CoinsAnimationControllerBase extends UiController {
  protected readonly controls = inject(IUiControlFactory);
  private readonly flight = new RewardFlight();
  private animation!: CoinsAnimationUiControl;

  constructor(protected readonly prize: number) {
    super();
  }

  async playAnimationAsync(token?: CancellationToken) {
    const { animation, canvas } = this;
    if (this.prize <= 0 || animation.isDisposed || !canvas || canvas.isDisposed) return;
    animation.nodes.coinsSound.extractSound()?.play();
    this.frameBalance();
    await this.flight.flyAsync(
      animation.rootNode,
      animation.nodes.coins,
      SkuId.Coins,
      canvas.getWorldCenterPosition(),
      token,
    );
  }

  protected abstract createAndInitializeAnimationUiControlAsync(): Promise<CoinsAnimationUiControl>;

  /** The balance glitters while the coins come in. */
  private frameBalance() {
    const { coinFrame } = this.animation.nodes;
    const balance = this.flight.placeOf(SkuId.Coins)?.getWorldCenterPosition();
    const { width, height } = coinFrame.boundingRect;
    coinFrame.visible = !!balance;
    if (balance) coinFrame.transformModel.setPosition(balance.x - width / 2, balance.y - height / 2);
  }

  protected override async onInitializeAsync() {
    this.animation = this.owns(await this.createAndInitializeAnimationUiControlAsync());
  }
}

export class CommonCoinsAnimationController extends CoinsAnimationControllerBase {
  protected readonly moduleFolders = ['Common'];

  protected createAndInitializeAnimationUiControlAsync() {
    return this.controls.createAndInitializeAsync(
      CoinsAnimationUiControl,
      { token: this.disposeToken },
      ...this.moduleFolders,
    );
  }
}
