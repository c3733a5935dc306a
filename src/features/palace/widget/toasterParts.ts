import { ViewController } from '#app/ui/controllers/ViewController';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import { CraftPointsInitEvent, CraftPointsRewardEvent, CraftPointsType } from '../../common/crafting/craftPoints';
import { ICraftPointsService } from '../../common/crafting/CraftPointsService';
import { IPalacePaymentPageTriggerProvider } from '../stars/PalacePaymentPageTriggerProvider';
import {
  PalaceToasterBuyOptionUiControl,
  PalaceToasterEnterButtonUiControl,
  PalaceToasterWheelUiControl,
} from './palaceWidgetControls';

// What stands in the toaster of the palace's widget.

/** Tells how near the wheel of the leaves is. */
export class PalaceToasterWheelController extends ViewController<PalaceToasterWheelUiControl> {
  override readonly handle = handles(
    this,
    on(CraftPointsInitEvent, this.onLeavesChanged),
    on(CraftPointsRewardEvent, this.onLeavesChanged),
  );
  readonly onWheelDataOutdated = new Signal();
  private readonly craftPointsService = inject(ICraftPointsService);

  constructor() {
    super({ view: PalaceToasterWheelUiControl });
  }

  async updateAsync() {
    const { balance, milestones = [] } = await this.craftPointsService.getCraftPointsUserStateAsync(
      CraftPointsType.Palace,
      this.disposeToken,
    );
    this.view.showLeaves(balance, milestones.at(-1)?.target ?? 0);
  }

  protected override onDispose() {
    this.onWheelDataOutdated.clear();
    super.onDispose();
  }

  private onLeavesChanged({ pointType }: CraftPointsInitEvent | CraftPointsRewardEvent) {
    if (pointType === CraftPointsType.Palace) this.onWheelDataOutdated.emit();
  }
}

/** The base of the toaster's buttons, which share its foot. */
abstract class ToasterButtonController<V extends SceneUiControlBase> extends ViewController<V> {
  placeAt({ boundingRect: { width } }: ContainerNode, index: number, count: number) {
    const { transformModel, boundingRect } = this.view.rootNode;
    transformModel.x = (width * (index + 0.5)) / count - boundingRect.width / 2;
  }
}

/** Leads into the palace. */
export class PalaceEnterButtonController extends ToasterButtonController<PalaceToasterEnterButtonUiControl> {
  readonly clicked = new Signal();

  constructor() {
    super({ view: PalaceToasterEnterButtonUiControl });
  }

  protected override async onInitializeAsync() {
    this.view.enterClicked.add(() => this.clicked.emit(), this);
  }

  protected override onDispose() {
    this.clicked.clear();
    super.onDispose();
  }
}

export class PalaceBuyOptionControllerParameters {
  constructor(readonly buyButtonImageUrl: string) {}
}
/** Sells stars. */
export class PalaceBuyOptionController extends ToasterButtonController<PalaceToasterBuyOptionUiControl> {
  private readonly images = this.owns(inject(ILoadImageHelper));
  private readonly paymentPageTriggers = inject(IPalacePaymentPageTriggerProvider);

  constructor(private readonly parameters: PalaceBuyOptionControllerParameters) {
    super({ view: PalaceToasterBuyOptionUiControl });
  }

  protected override async onInitializeAsync() {
    const { view, images, parameters, disposeToken } = this;
    this.servePresses(view.buyClicked, this.buyAsync, 'Could not sell stars');
    await images.loadImageAsync(view.nodes.buyImageHolder, parameters.buyButtonImageUrl, disposeToken);
  }

  private async buyAsync() {
    await this.paymentPageTriggers.openAsync(this.screen, this.disposeToken);
  }
}
