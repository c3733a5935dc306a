import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { overlaySizes } from './Slot199.scene';
import { Slot199Config } from './Slot199Config';

type Cell = kit.PositionState;

interface OverlayIcon {
  readonly node: ControlNode;
  readonly info: kit.IconPosition;
}
export class OverlayIconsAnimationModel {
  constructor(readonly icons: readonly OverlayIcon[] = []) {}
}

/** Divides the cells into rectangles, the largest first. */
export function rectanglesOf(cells: Iterable<Cell>, sizes: readonly (readonly [number, number])[] = overlaySizes) {
  const free = new Map([...cells].map((cell) => [`${cell.reel},${cell.line}`, cell]));
  const found: { readonly cell: Cell; readonly width: number; readonly height: number }[] = [];
  for (const [width, height] of sizes) {
    for (const cell of [...free.values()]) {
      const keys = Array.from(
        { length: width * height },
        (_, index) => `${cell.reel + (index % width)},${cell.line + Math.floor(index / width)}`,
      );
      if (!keys.every((key) => free.has(key))) continue;
      for (const key of keys) free.delete(key);
      found.push({ cell, width, height });
    }
  }
  return found;
}

/** Loads the icons that lie over the cells that are held. */
export class Slot199IconsController {
  private readonly comparer = new kit.OverlayIconsAnimationComparer();
  private holder!: ContainerNode;

  constructor(private readonly iconsBuilder: kit.AdditionalIconsBuilder) {}

  initialize(holder: ContainerNode) {
    this.holder = holder;
  }

  async getIconsAnimationModelAsync(
    positionStates: ReadonlyMap<number, Cell>,
    engine: kit.IReelEngine,
    token: CancellationToken,
  ) {
    const icons = await Promise.all(
      rectanglesOf(positionStates.values()).map(async ({ cell, width, height }) => {
        const node = (await this.iconsBuilder.buildIconGameComponent({ width, height })) as ControlNode;
        const position = { x: cell.reel, y: cell.line };
        node.transformModel.position = kit.StickyWildEntityManager.getIconPositionOnReels(engine, position);
        return { node, info: Object.assign(new kit.IconPosition(), { id: cell.state, position }) };
      }),
    );
    token.throwIfCancellationRequested();
    return new OverlayIconsAnimationModel(icons.sort((one, other) => this.comparer.compare(one.info, other.info)));
  }

  async showAsync({ icons }: OverlayIconsAnimationModel, token: CancellationToken) {
    this.clear();
    for (const { node } of icons) this.holder.addChild(node);
    await whenAll(icons.map(({ node, info }) => node.postStateMachineEventAsync(`icon_${info.id}`, token)));
  }

  clear() {
    this.holder.removeAllChildren();
  }
}

/** Lets the hearts that stay grow together, as soon as the answer is in. */
export class Slot199OverlayIconsComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  private readonly baseConfig = inject(Slot199Config);
  private readonly reSpinsActivityEngineDetector = inject(kit.ReSpinsActivityEngineDetector);
  private readonly iconPositionsStateProvider = inject(kit.IconPositionsStateProvider);
  private readonly iconsController = new Slot199IconsController(inject(kit.AdditionalIconsBuilder));
  private readonly token = this.machineEnvironment.cancellationTokenSource.token;
  private pendingModel = Promise.resolve(new OverlayIconsAnimationModel());

  override initialize() {
    const holder = kit.requiredNode(this.machineEnvironment.slotScene, ContainerNode, 'icons_additional_holder');
    this.iconsController.initialize(holder);
  }

  override subscribe() {
    const { RESPINS_RECOVERY, END_OF_RESPINS } = kit.GameStateMachineStates;
    this.gameStateMachine.makeRequest.exited.add(() => this.onMakeRequest(this.currentResponse), this);
    this.gameStateMachine.getState(RESPINS_RECOVERY).entered.add(this.recoverAsync, this, 'Could not show the hearts');
    this.gameStateMachine.getState(END_OF_RESPINS).exited.add(() => this.clear(), this);
  }

  onMakeRequest(response: kit.SpinResponse) {
    const { viewReels, stickyIndexes } = response;
    if (!stickyIndexes.length || !viewReels.length) return this.iconPositionsStateProvider.reset();
    const positions = stickyIndexes.map((position) => kit.iconAtPosition(viewReels, position));
    this.iconPositionsStateProvider.update(positions, viewReels.length);
    const { positionStates } = this.iconPositionsStateProvider;
    const engine = this.machineEnvironment.reelEngines[this.baseConfig.regularEngineIndex]!;
    this.pendingModel = this.iconsController.getIconsAnimationModelAsync(positionStates, engine, this.token);
  }

  async run(token: CancellationToken) {
    const { currentResponse: response, previousResponse: previous } = this;
    const isActive =
      response.reSpinCount > 0 || this.reSpinsActivityEngineDetector.isActive(response.viewReels, response, previous);
    if (!isActive || !response.stickyIndexes.length) return;
    await this.iconsController.showAsync(await this.pendingModel, token);
    await this.pauseAsync(this.baseConfig.afterAnimationDelay, token);
  }

  private async recoverAsync() {
    this.onMakeRequest(this.currentResponse);
    await this.iconsController.showAsync(await this.pendingModel, this.token);
  }

  private clear() {
    this.iconPositionsStateProvider.reset();
    this.iconsController.clear();
  }
}
