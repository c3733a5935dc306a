import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import * as kit from '../../kit';
import { Slot348IconValueProvider } from './icons';
import { walkingCashNames } from './Slot348.scene';
import { Slot348IconsConfig } from './Slot348Config';

const isFreeSpin = ({ freeSpins: { count }, currentFreeSpins }: kit.SpinResponse) => count > 0 || currentFreeSpins > 0;

export class Slot348ConditionRegistrar extends kit.conditionRegistrar({
  [kit.ConditionConstants.IS_WALKING_ICONS]: new kit.IsFreeSpins(),
  [kit.ConditionConstants.IS_WALKING_ICONS_STICK]: isFreeSpin,
}) {}

export class Slot348WalkingIconDataProvider implements kit.IWalkingIconDataProvider {
  private readonly responseProvider = inject(kit.IResponseProvider);
  private readonly iconsConfig = inject(Slot348IconsConfig);

  getData() {
    const { cashIconsIds, wildIconId } = this.iconsConfig;
    const winning = [...new Set([...cashIconsIds, wildIconId])];
    return kit.ReelsMatrixTools.find(this.responseProvider.current.viewReels, winning);
  }
}

/** Each shows on its way what it pays with every step. */
export class Slot348WalkingIconsView extends kit.WalkingIconsViewBase {
  protected readonly leaveAnimationReelId = 0;
  private readonly values = inject(Slot348IconValueProvider);
  private readonly iconsConfig = inject(Slot348IconsConfig);

  constructor() {
    super(inject(kit.ISlotSceneProvider).slotScene, walkingCashNames);
  }

  override place(positions: readonly number[]) {
    this.showPrices();
    super.place(positions);
  }

  override getShowAction(positions: readonly number[]) {
    this.showPrices();
    return super.getShowAction(positions);
  }

  private showPrices() {
    const price = TypeExtensions.toShortenedStringFloat(this.values.getIconValue(this.iconsConfig.wildIconId), 5);
    for (const icon of this.icons) kit.requiredNode(icon, TextRendererNode, 'price_txt').text = price;
  }
}

/** At rest the cells show the icons themselves, with what they are worth. */
export class Slot348WalkingIconsComponent extends kit.SlotComponentBase {
  private readonly walkingIconsController = inject(kit.IWalkingIconsController);

  override initialize() {
    this.gameStateMachine.stop.paramedEntered.add(() => this.walkingIconsController.removeIcons(), this);
  }
}

export class Slot348SceneSwitcher implements kit.ISceneSwitcher {
  private readonly sceneProvider = inject(kit.ISlotSceneProvider);
  private readonly slotSwitcher = inject(kit.IMultiModeSlotSwitcher);

  switchToRegular() {
    this.slotSwitcher.switch(0);
    this.post('bg_0');
  }

  switchToFreeSpins() {
    this.slotSwitcher.switch(0);
    this.post('bg_1');
  }

  switchToReSpins() {
    this.slotSwitcher.switch(1);
  }

  private post(state: string) {
    kit.requiredNode(this.sceneProvider.slotScene, ControlNode, 'bg').postStateMachineEvent(state);
  }
}

export class Slot348BeginFreeSpinsWorker extends kit.workerOn(Slot348SceneSwitcher, (scenes) =>
  scenes.switchToFreeSpins(),
) {}
export class Slot348EndFreeSpinsWorker implements kit.IWorker {
  private readonly popup = inject(kit.IFreeSpinsEndPopupController);
  private readonly scenes = inject(Slot348SceneSwitcher);

  async doWorkAsync(token: CancellationToken) {
    await this.popup.showPopupAsync(token);
    this.scenes.switchToRegular();
  }
}

/** Re-spins within free spins are told with these. */
export class Slot348WinMessageComponent extends kit.ReSpinsWinMessageComponent {
  private readonly freeSpinsCondition = new kit.IsFreeSpins();
  private readonly reSpinsCondition = new kit.IsReSpins();

  protected override isSilent(current: kit.SpinResponse, previous?: kit.SpinResponse) {
    return (
      this.freeSpinsCondition.isSatisfied(current, previous) && this.reSpinsCondition.isSatisfied(current, previous)
    );
  }
}
